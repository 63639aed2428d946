#include "map3/play/loop/game_scene.h"

#include "core/scenes/level_engine.h"
#include "engine/base/per_game.h"
#include "engine/graphics/render_target.h"
#include "map3/board/level/map_data.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/loop/level_opening.h"
#include "ui/effects/decor_blur.h"

namespace plum {

REGISTER_COMPONENT(GameScene);

namespace {

/// Answers the popups for the map engine.
class MapLevelEngine : public LevelEngine {
public:
    std::string SceneName() const override { return GameScene::kName; }

    std::vector<GoalPicture> GoalsOf(int level) const override {
        // A level that the tables lack is played as level 1.
        return GoalPicturesOf(MapData(MapData::HasLevel(level) ? level : 1));
    }

    void HandOver(const HeadStart& headStart, std::function<void()> taken) override {
        GameMain* game = GameMain::Instance();
        if (!game) {
            return;
        }

        LevelOpening& opening = game->Opening();
        for (const HeadStartBoosterType booster : headStart.boosters) {
            opening.headstartBooster.at(static_cast<size_t>(booster)) = 1;
        }
        opening.rewardMove3ByADStart = headStart.extraMoves > 0;
        taken();
    }
};

} // namespace

void GameScene::OnStart() {
    Provide<LevelEngine>(std::make_shared<MapLevelEngine>());
    GameMain::Main().StartProto(MapData::Main().gid);
    ShowBackground();
}

void GameScene::ShowBackground() {
    blurredRoom->target = DecorBlurImageManager::ApplyBlur();

    const bool hasRoom = blurredRoom->target->Picture() != nullptr;
    blurredRoom->Owner()->SetActive(hasRoom);
    backdrop->SetActive(!hasRoom);
    if (hasRoom) {
        GameMain::Main().bgRenderer = blurredRoom->Owner();
    }
}

} // namespace plum
