#include "engine/graphics/mesh_renderer.h"
#include "harness/level_test.h"
#include "match3/engine/cells/border.h"

namespace plum {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

using BoardLookTest = LevelTest;

TEST_F(BoardLookTest, TheFrameFollowsCellsHolesAndTouchingCorners) {
    const auto trace = [](std::vector<Point> cells) { return TraceOutlines(cells); };

    EXPECT_THAT(trace({{0, 0}}), ElementsAre(ElementsAre(Point{-1, -1}, Point{0, -1}, Point{0, 0},
                                                         Point{-1, 0}, Point{-1, -1})));
    EXPECT_THAT(trace({{3, 3}, {4, 4}}), ElementsAre(SizeIs(9)));
    EXPECT_THAT(trace({{3, 3}, {5, 3}}), SizeIs(2));
    EXPECT_THAT(trace({{3, 0}, {4, 0}, {5, 0}, {3, 1}, {5, 1}, {3, 2}, {4, 2}, {5, 2}}),
                ElementsAre(SizeIs(13), SizeIs(5)));
    EXPECT_THAT(MakeRound(std::vector<Vec2>{{0, 0}, {1, 0}, {2, 0}, {2, 1}, {0, 1}, {0, 0}}, 0.1f),
                SizeIs(14));

    Start("");
    const SceneObject& frame = *Match().m_Border->Owner();
    const Vec2 middle = Cell({4, 4})->GetBoardPos();
    for (const Vertex& vertex : frame.GetComponent<MeshRenderer>()->vertices) {
        const Vec2 offset = glm::abs(frame.LocalToWorld().Point(vertex.position) - middle);
        EXPECT_NEAR(std::max(offset.x, offset.y), 4.5f * kCellSize, 0.15f);
    }
}

TEST_F(BoardLookTest, ACellCanPop) {
    Start("");
    const SceneObject* cell = Cell({4, 4})->Owner();

    Cell({4, 4})->PointJamPanel(0.1f);
    StepSeconds(0.15f);
    EXPECT_GT(cell->scale.x, 1.1f);

    StepSeconds(1);
    EXPECT_EQ(cell->scale, Vec2(1));
    EXPECT_EQ(cell->position.z, 0);
}

} // namespace
} // namespace plum
