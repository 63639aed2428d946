#pragma once

#include "core/singleton.h"
#include "engine/tween/tween.h"
#include "match3/engine/level_member.h"
#include "match3/engine/level_view.h"
#include "match3/engine/root/game_manager.h"
#include "match3/scene/booster_stock.h"
#include "match3/scene/level_screen_older.h"
#include "ui/tutorial/tutorial_target.h"

#include <array>

namespace plum {

class CollectBlockPlayView;
class Image;
class Label;

/// The root of the level screen: title, moves and goals (level_screen.cpp), and what flies and strikes over
/// the board (level_flights.cpp). Its base class holds the older shell's buttons, which a reader can skip.
///
/// The board's managers drive it as their `LevelDisplay`. Its templates are prefabs of the level's pool.
class UI_ThreeMatch : public OptionalSingleton<UI_ThreeMatch, OlderLevelButtons>,
                      public LevelMember,
                      public LevelDisplay {
public:
    void StartUI() override;
    void EndUI() override;
    void UI_Init() override;

    void MissionInit(const std::vector<MissionInfo>& goals, bool isScoreLevel) override;
    Sprite GoalIcon(MissionKind kind) const override;
    void MissionUpdate(int index, const MissionInfo& goal) override;

    void MoveLimitSetting(int moves) override;
    Routine CO_ADMoveLimitSetting(int previous, int added) override;
    /// Turns the move counter white again.
    void StartUI_Animation(int anim);
    void MoveWarning() override;
    void MoveWarning_Sound();

    void ComboText(int count) override;
    void ShufflingText() override;
    /// Makes way for the banner of a won level.
    void HideComboText();
    void BonusTime();
    Routine Co_BonusTimeEffect(Board* cell, bool truckBonus) override;
    void JellyMon_Select(bool show) override;

    Routine GetMissionItemAnim(GoalFlight flight) override;
    Routine GetMissionItemAnim_Stele(GoalFlight flight) override;
    /// A number that floats up from a place on the board.
    void ScoreText(int score, Vec3 position, ColorType type);

    /// Plays a booster's scene over the cell, and lets `host` run its ability at the strike.
    Routine UseBooster(Board* cell, CashItem item, Ref<Component> host) override;
    Routine Co_Hammer_Scene(Board* cell, Completion ability);
    Routine Co_Bomb_Scene(Board* cell, Completion ability);
    Routine Co_Thunder_Scene(Board* cell, Completion ability);

    std::vector<TutorialTarget> List_Tutorial_Target;
    std::vector<Ref<CollectBlockPlayView>> listGoalItem;

private:
    void OnLoaded() override;
    void OnStart() override;

    /// A pooled object over the screen, in its middle or at a place of the board.
    SceneObject* Take(const std::string& prefab) const;
    SceneObject* TakeAt(const std::string& prefab, Vec3 boardPoint, Vec2 offset = Vec2(0)) const;
    void ShowCaption(int index);
    /// Ends the alarm about the last moves, if `moves` are enough.
    void EndAlarmWith(int moves);
    Tween CountStep(std::function<int()> shownAfterwards);
    Routine FlyToGoal(Ref<SceneObject> icon, GoalFlight flight);

    Ref<SceneObject> ThreeMatch_Obj;
    Ref<SceneObject> effects;
    Ref<Label> Stage;
    Ref<Label> MoveLabel;
    /// Shrinks a little whenever the number on it changes.
    Ref<SceneObject> moveDisc;
    /// Shown, with its outline on the counter, while that is red.
    Ref<SceneObject> moveAlarm;
    Color alarmOutline = kWhite;
    Ref<SceneObject> goalGroupTransform;
    Ref<CollectBlockPlayView> goalItemPref;
    /// The scale of the row of goals, indexed by their number minus 1.
    std::vector<float> goalRowScales;
    Ref<SceneObject> UI_JellyMonText;

    std::string PF_GetMissionItem;
    std::string PF_GetStele;
    std::string PF_ScoreText;
    std::string PF_TextCombo;
    std::string PF_TextBonus;
    std::string PF_GetStarEffect;
    std::string PF_MoveWarning;
    std::string PF_Cash_Hammer;
    std::string PF_Cash_Bomb;
    std::string PF_Cash_Thunder;
    std::string PF_StelePiece;
    /// From the cell to a booster's scene, in design pixels.
    std::array<Vec2, kBoosterCount> sceneOffsets{};

    FIELDS_EXTENDING(UI_ThreeMatch, UI_Base, ThreeMatch_Obj, effects, Stage, MoveLabel, moveDisc, moveAlarm,
                     alarmOutline, goalGroupTransform, goalItemPref, goalRowScales, UI_JellyMonText,
                     List_Tutorial_Target, PF_GetMissionItem, PF_GetStele, PF_ScoreText, PF_TextCombo,
                     PF_TextBonus, PF_GetStarEffect, PF_MoveWarning, PF_Cash_Hammer, PF_Cash_Bomb,
                     PF_Cash_Thunder, PF_StelePiece, sceneOffsets);

    std::optional<Color> calmOutline;
};

} // namespace plum
