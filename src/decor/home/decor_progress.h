#pragma once

#include "engine/scene/binding.h"

namespace plum {

class Image;
class Label;
class Slider;

namespace DecorProgressUtility {

inline constexpr int kNoAward = -1;

/// The first of the current room's marks that has been reached and not awarded: 30 for a third of its items,
/// 60 for two thirds, 100 for all.
int DecorAwardAvailable();
/// Every item of the current room is bought, and the room's reward has not been collected.
bool IsRoomRewardDue();
void MarkRoomRewardCollected();

} // namespace DecorProgressUtility

/// The bar that shows how much of the room is done. The marks on it pay nothing: a press only clears the
/// twinkle.
class DecorProgressButton : public Component {
private:
    void OnCreate() override;
    void OnStart() override;
    void OnDecorProgressStateUpdate();
    void OnDecorProgressPressed();

    Ref<SceneObject> notifyObj;
    Ref<Slider> progress;
    Ref<Label> countText;
    /// Grey until a third and two thirds are done.
    Ref<Image> thirdMark;
    Ref<Image> twoThirdsMark;

    FIELDS(DecorProgressButton, notifyObj, progress, countText, thirdMark, twoThirdsMark);
    HANDLERS(OnDecorProgressPressed);
};

} // namespace plum
