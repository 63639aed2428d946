#include "match3/scene/level_screen.h"

#include "core/text/localization.h"
#include "engine/base/lists.h"
#include "engine/graphics/label.h"
#include "engine/scene/prefab.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/mission_manager.h"
#include "match3/pieces/object_pool.h"
#include "match3/scene/captions.h"
#include "match3/scene/goal_item.h"
#include "match3/scene/level_camera.h"
#include "ui/widgets/goal_views.h"

namespace plum {

REGISTER_COMPONENT(UI_ThreeMatch);

namespace {

constexpr int kPoolSize = 20;
constexpr Color kAlarmRed{1, 0, 0, 1};

constexpr int kFirstPraisedCombo = 6;
constexpr std::array kComboSounds{LevelClip::PraisePerfect, LevelClip::PraiseFantastic,
                                  LevelClip::PraiseAmazing, LevelClip::PraiseFollowMe};
constexpr int kShuffleCaption = 6;

} // namespace

void UI_ThreeMatch::OnLoaded() {
    OptionalSingleton::OnLoaded();
    ConnectView<LevelDisplay>(this);
    calmOutline = MoveLabel->outline;
}

void UI_ThreeMatch::OnStart() {
    ObjectPool* pool = Level().pool;
    for (const std::string* many : {&PF_GetMissionItem, &PF_GetStarEffect, &PF_ScoreText}) {
        pool->CreatePool(*many, kPoolSize);
    }
    for (const std::string* one :
         {&PF_TextCombo, &PF_MoveWarning, &PF_Cash_Hammer, &PF_Cash_Bomb, &PF_Cash_Thunder}) {
        pool->CreatePool(*one, 1);
    }
}

void UI_ThreeMatch::StartUI() {
    ThreeMatch_Obj->SetActive(true);
}

void UI_ThreeMatch::EndUI() {
    if (ThreeMatch_Obj) {
        ThreeMatch_Obj->SetActive(false);
    }
}

void UI_ThreeMatch::UI_Init() {
    const int stage = Level().match->m_StageIndex;
    Stage->SetText(Localize("home_level",
                            HasStatistics(stage) ? std::to_string(stage) : fmt::format("S{}", stage % 10)));
    CashUseCnt.fill(0);
    JellyMon_Select(false);
}

SceneObject* UI_ThreeMatch::Take(const std::string& prefab) const {
    const Ref<SceneObject> object = Level().pool->GetObject(prefab, effects);
    object->position = Vec3(0);
    return object;
}

SceneObject* UI_ThreeMatch::TakeAt(const std::string& prefab, Vec3 boardPoint, Vec2 offset) const {
    SceneObject* object = Take(prefab);
    object->SetWorldPosition(BoardToUi(Vec2(boardPoint)));
    object->position += Vec3(offset, 0);
    return object;
}

void UI_ThreeMatch::MissionInit(const std::vector<MissionInfo>& goals, bool isScoreLevel) {
    for (const CollectBlockPlayView* view : std::exchange(listGoalItem, {})) {
        view->Owner()->Destroy();
    }
    // The flights of an attempt that was broken off never arrive.
    Level().pool->Restore_Obj(PF_GetMissionItem);
    Level().pool->Restore_Obj(PF_GetStele);
    if (isScoreLevel) {
        LogError("An error in generate goal item");
        return;
    }

    for (const MissionInfo& goal : goals) {
        CollectBlockPlayView* view = Clone(goalItemPref, goalGroupTransform);
        view->SetData(goal.count, GoalSprite(goal.kind));
        listGoalItem.emplace_back(view);
    }
    if (!goals.empty() && goals.size() <= goalRowScales.size()) {
        goalGroupTransform->SetScale(goalRowScales[goals.size() - 1]);
    }
}

Sprite UI_ThreeMatch::GoalIcon(MissionKind kind) const {
    return GoalSprite(kind);
}

void UI_ThreeMatch::MissionUpdate(int index, const MissionInfo& goal) {
    if (goal.kind == MissionKind::Score || !HasIndex(listGoalItem, index)) {
        return;
    }

    CollectBlockPlayView* view = listGoalItem[index];
    view->UpdateTargetCount(goal.count);
    Take(PF_GetStarEffect)->SetWorldPosition(Vec2(view->Owner()->WorldPosition()) - Vec2(0, 0.01f));
}

void UI_ThreeMatch::MoveLimitSetting(int moves) {
    SceneObject* number = MoveLabel->Owner();
    Sequence(number)
        .Append(TweenScale(number, 1.5f, 0.05f))
        .Append(TweenScale(number, 1, 0.05f))
        .OnComplete([this, moves] { MoveLabel->SetNumber(moves); });
    EndAlarmWith(moves);

    KillTweens(moveDisc);
    TweenScale(moveDisc, 1, 0.4f).From(Vec2(0.86f)).SetEase(Ease::OutBack);
}

void UI_ThreeMatch::EndAlarmWith(int moves) {
    if (moves > kFewMoves) {
        StartUI_Animation(0);
    }
}

Tween UI_ThreeMatch::CountStep(std::function<int()> shownAfterwards) {
    return TweenScale(MoveLabel->Owner(), 1.15f, 0.35f).OnComplete([this, shownAfterwards] {
        const int moves = shownAfterwards();
        MoveLabel->SetNumber(moves);
        EndAlarmWith(moves);
        MoveLabel->Owner()->SetScale(1);
    });
}

Routine UI_ThreeMatch::CO_ADMoveLimitSetting(int previous, int added) {
    for (int step = 1; step < added; ++step) {
        const Tween pop = CountStep([total = previous + step] { return total; });
        co_await pop.Finished();
    }

    // The moves are added before the last step ends, and the player may have spent one by then.
    CountStep([this] { return Level().missions->CSD->LimitMove(); });
    co_await NextFrame();
}

void UI_ThreeMatch::StartUI_Animation(int) {
    MoveLabel->color = kWhite;
    MoveLabel->outline = calmOutline;
    moveAlarm->SetActive(false);
}

void UI_ThreeMatch::MoveWarning() {
    Take(PF_MoveWarning);
    MoveLabel->color = kAlarmRed;
    MoveLabel->outline = alarmOutline;
    moveAlarm->SetActive(true);
    MoveWarning_Sound();
}

void UI_ThreeMatch::MoveWarning_Sound() {
    PlayLevelSound(LevelClip::FiveMovesLeft);
}

void UI_ThreeMatch::ShowCaption(int index) {
    Take(PF_TextCombo)->GetComponent<Text_Ani>()->SetTextAni(index);
}

void UI_ThreeMatch::ComboText(int count) {
    if (count >= kFirstPraisedCombo) {
        const int praise = std::min<int>(count - kFirstPraisedCombo, kComboSounds.size() - 1);
        ShowCaption(praise);
        PlayLevelSound(kComboSounds[praise]);
    }
}

void UI_ThreeMatch::HideComboText() {
    ObjectPool::Instance()->Restore_Obj(PF_TextCombo);
}

void UI_ThreeMatch::ShufflingText() {
    ShowCaption(kShuffleCaption);
}

void UI_ThreeMatch::BonusTime() {
    Take(PF_TextBonus)->GetComponent<BaseRestore>()->SetRestoreTime(1.1f);
}

Routine UI_ThreeMatch::Co_BonusTimeEffect(Board*, bool) {
    co_await EndOfFrame();
}

void UI_ThreeMatch::JellyMon_Select(bool show) {
    if (UI_JellyMonText) {
        UI_JellyMonText->SetActive(show);
    }
}

} // namespace plum
