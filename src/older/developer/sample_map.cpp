#include "older/developer/sample_map.h"

#include "core/records/player_data.h"
#include "engine/base/lists.h"
#include "engine/graphics/mesh_renderer.h"
#include "engine/ui/scroll_view.h"
#include "match3/scene/older_timers.h"
#include "match3/scene/text_tables.h"
#include "older/motion/motion_path.h"
#include "older/screens/stage_list.h"
#include "older/screens/world_map.h"

namespace plum {

REGISTER_COMPONENT(SampleMap);

namespace {

constexpr int kRoadPointsPerSpan = 12;

} // namespace

void SampleMap::Fill() {
    LayRoad();
    AddButtons();
    AddGatesAndBoxes();
}

void SampleMap::LayRoad() {
    for (const RoadLayer& layer : road) {
        std::vector<Vec2> line;
        for (const MotionPath* path : StageItemManager::Instance()->motionPath) {
            const int steps = kRoadPointsPerSpan * static_cast<int>(path->controlPoints.size() - 1);
            // Each path begins where the one before it ends.
            for (int step = line.empty() ? 0 : 1; step <= steps; ++step) {
                const Vec3 point = path->PointOnPath(static_cast<float>(step) / steps);
                line.push_back(layer.mesh->Owner()->WorldToLocal(point));
            }
        }
        layer.mesh->AddBand(line, layer.width, std::numeric_limits<float>::max());
    }
}

void SampleMap::AddButtons() {
    StageItemManager& stages = *StageItemManager::Instance();

    for (int part = 0; part < std::ssize(stages.StageCount); ++part) {
        // A later part leaves its first point to the last button of the part before.
        const int skipped = part == 0 ? 0 : 1;
        const int spans = stages.StageCount[part] - 1 + skipped;

        for (int place = skipped; place <= spans; ++place) {
            StageItem* button = Clone(stages.StageItem, stages.part.at(part));
            button->m_stageNumber = static_cast<int>(stages.TotalStage.size());
            button->stagePart = part;
            button->StageNumberSetting();
            button->Owner()->name = fmt::format("Stage{}", button->m_stageNumber + 1);
            button->Owner()->SetWorldPosition(
                Vec2(stages.motionPath.at(part)->PointOnNormalizedPath(static_cast<float>(place) / spans)));
            stages.TotalStage.emplace_back(button);
        }
    }
}

void SampleMap::AddGatesAndBoxes() {
    StageItemManager& stages = *StageItemManager::Instance();
    const TableDataManager& tables = TableDataManager::Instance();

    for (const GateWay& row : tables.m_GateWay) {
        if (HasIndex(stages.TotalStage, row.stage)) {
            StageItem* button = stages.GateWayStage.emplace_back(stages.TotalStage[row.stage]);
            button->m_NeedStar = row.needstar;
            button->theme = row.theme;
            button->GateWaySetting(row.index);
        }
    }
    for (const GoldBoxStage& row : tables.m_GoldBoxStage) {
        if (HasIndex(stages.TotalStage, row.stage)) {
            StageItem* button = stages.GoldBoxStage.emplace_back(stages.TotalStage[row.stage]);
            button->gold = row.gold;
            button->GoldBoxSetting();
        }
    }
}

void SampleMap::OnShow() {
    if (!StageItemManager::Instance()->TotalStage.empty()) {
        ShowProgress();
        StartRoutine(RunCountdowns());
    }
}

void SampleMap::ShowProgress() {
    StageItemManager& stages = *StageItemManager::Instance();
    const int level = std::clamp(PlayerData::Current().match3Data.level, 1, stages.MaxStage);

    for (int stage = 1; stage <= level; ++stage) {
        StageItem* button = stages.TotalStage.at(stage - 1);
        if (const std::string icon = StageItemManager::IconOfStage(stage); !icon.empty()) {
            button->BGSetting(icon, false);
        }
        if (stage < level) {
            button->stagestarsetting(GameManager::Instance()->m_GameData.GetBestStarCount(stage));
        }
    }

    const SceneObject* current = stages.TotalStage.at(level - 1)->Owner();
    stages.Character->SetWorldPosition(current->WorldPosition());
    view->CenterOn(current);
}

Routine SampleMap::RunCountdowns() {
    while (true) {
        TimeManager& timers = TimeManager::Instance();
        WorldMapUI& bars = *WorldMapUI::Instance();

        const auto mission = timers.missiontimechk
                                 ? timers.RefreshTimer(timers.m_missionremaintime, TimeManager::kMissionTimer)
                                 : std::nullopt;
        bars.missiontimedisplay(mission.value_or(""));

        const auto freeCoin = timers.freecoinchk
                                  ? timers.RefreshTimer(timers.m_freecointime, TimeManager::kFreeCoinTimer)
                                  : std::nullopt;
        bars.freecointimedisplay(freeCoin.value_or(""));
        bars.freecoineffect->SetActive(!freeCoin);
        bars.FreeCoinSetting();

        co_await Seconds(1);
    }
}

} // namespace plum
