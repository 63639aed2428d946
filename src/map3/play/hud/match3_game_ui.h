#pragma once

#include "core/collect_block_type.h"
#include "core/enums.h"
#include "core/singleton.h"
#include "engine/scene/binding.h"
#include "ui/widgets/edge_snap.h"

#include <span>
#include <string>
#include <vector>

namespace plum {

class BoosterGuideView;
class BoosterPanelView;
class Button;
class CanvasGroup;
class GameProgressInfoView;
enum class SpawnStringEffectType;
struct MapDataCollectBlock;
struct PurchaseFlight;

/// The head-up display of a map level, and the only way into it for the rest of the engine. It passes the
/// work on to the goal panel, the booster panel and the booster guide. Its prefab is `map3/hud/hud`.
///
/// A board can be played without it, so the rules must test `Instance()` for null.
class Match3GameUI : public OptionalSingleton<Match3GameUI> {
public:
    static std::string GetCollectIconNormalBlockName(const std::string& blockTypeName);

    /// Shows a new level.
    void Reset(int startScore, int moveCount, std::span<const MapDataCollectBlock> collectBlocks, int gid);
    /// These move the goal panel, the booster panel and the settings button off the screen and back.
    void Hide(bool animation);
    void Show(bool animation);

    void SetMoveCount(int moveCount);
    /// Only stored: the display shows no score.
    void SetTargetScore(int score);
    void UpdateCollect(CollectBlockType collectBlockType, int count);
    void UpdateBonusCoin(int count, bool playBonusEffect);
    void UpdateTextBoosterCount();

    /// These darken the background while a booster is armed, and lighten it again.
    void OnBoosterSelected();
    void OnBoosterDeselected();

    /// The place of a goal's icon in the display's own world.
    Vec3 GetCollectObjectPosition(CollectBlockType collectBlockType) const;
    /// Where goal pieces and bonus coins fly to, in the world of the effect camera.
    Vec3 GetCollectObjectGameCameraPosition(CollectBlockType collectBlockType) const;
    Vec3 GetBonusCoinGameCameraPosition() const;

    /// Flies bought moves to the move counter. They are added when they land, 2 s later.
    void ThrowPurchasedItemEffect(SpawnStringEffectType effectType, int numOfItem);
    void ThrowPurchasedItemEffectForDigging(SpawnStringEffectType effectType, int numOfItem, Vec3 startPos);
    /// Flies bought boosters to their button. The purchase has credited them already.
    void ThrowPurchasedBoosterItemEffect(BoosterType boosterType, int numOfItem);

    /// The "festival" is the end bonus.
    void OnFestivalStart();
    void OnFestivalEnd();
    void SkipFestival();

    int currentMoveCount = 0;
    int currentScore = 0;
    int targetScore = 0;
    int oldScore = 0;
    /// From arming a booster until it is used or disarmed.
    bool isPlayingBoosterItem = false;

    Ref<GameProgressInfoView> progressInfoView;
    Ref<BoosterPanelView> boosterPanelView;
    Ref<BoosterGuideView> boosterGuideView;
    /// It opens the skins. Its parent is what slides.
    Ref<Button> settingButton;
    /// The text that offers to skip the end bonus, with its button.
    Ref<CanvasGroup> skipFestival;

    FIELDS(Match3GameUI, progressInfoView, boosterPanelView, boosterGuideView, settingButton, skipFestival);
    HANDLERS(SkipFestival);

private:
    void OnLoaded() override;
    void OnUpdate() override;

    void TintBackground(float brightness);
    void Slide(bool visible, bool animation);
    void Throw(const PurchaseFlight& flight);

    /// Of the goal panel, the booster panel and the settings button.
    std::vector<UIEdgeSnapPosition> edgeSlides;
};

} // namespace plum
