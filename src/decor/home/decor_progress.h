#pragma once

#include "engine/scene/binding.h"

namespace plum {

class Image;
class Label;
class Slider;

namespace DecorProgressUtility {

inline constexpr int kNoAward = -1;

/// The first mark of the current room that is reached but not awarded: 30 for a third of its items, 60 for
/// two thirds, 100 for all. None once the room's reward has been collected.
int DecorAwardAvailable();
/// Every item of the current room is bought, and the room's reward has not been collected.
bool IsRoomRewardDue();
void MarkRoomRewardCollected();
/// The next room is open, and nothing has been bought for it.
bool IsNextRoomWaiting();

} // namespace DecorProgressUtility

/// The room's progress bar. Its marks pay nothing: a press only hides the sparkle.
class DecorProgressButton : public Component {
private:
    void OnCreate() override;
    void OnStart() override;
    void OnDecorProgressStateUpdate();
    void OnDecorProgressPressed();
    void OnPopupsClosed();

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
