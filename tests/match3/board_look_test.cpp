#include "engine/graphics/mesh_renderer.h"
#include "engine/graphics/screenshot.h"
#include "harness/level_test.h"
#include "match3/engine/cells/border.h"
#include "match3/pieces/tiles/panel_multi.h"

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

TEST_F(BoardLookTest, NothingOfASteleShowsUnderItsSoil) {
    game->SetScreenSize({540, 960});
    for (const int strength : {1, 2, 3}) {
        Start(fmt::format("__ __ __\n__ __ __\nstele 0,0 3x2 {}", strength));
        const auto pixelsThatShow = [](Panel* panel) {
            const Bitmap with = CaptureScreen();
            panel->SetVisible(false);
            const Bitmap without = CaptureScreen();

            return std::ranges::count_if(std::views::iota(size_t{0}, with.pixels.size()), [&](size_t index) {
                const Pixel a = with.pixels[index];
                const Pixel b = without.pixels[index];
                return a.r != b.r || a.g != b.g || a.b != b.b;
            });
        };

        EXPECT_EQ(pixelsThatShow(Cell({0, 0})->GetPanel<StelePanel>()), 0) << strength;
        EXPECT_GT(pixelsThatShow(Cell({0, 0})->GetPanel<SteleHidePanel>()), 0) << strength;
    }
}

} // namespace
} // namespace plum
