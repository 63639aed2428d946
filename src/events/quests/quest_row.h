#pragma once

#include "engine/scene/binding.h"

#include <functional>

namespace plum {

class Image;
class Label;
class Quest;
class Slider;

/// One quest in the list: its task, its progress, its gems, and a button to claim or to swap it.
class QuestUIView : public Component {
public:
    using RowAction = std::function<void(int row)>;

    void SetupWithQuest(const Quest& quest, int row, RowAction onClaim, RowAction onRefresh);
    void OnQuestClaimed();

    /// Where the gems' flight begins.
    Ref<SceneObject> gemIcon;

private:
    void ClaimPressed();
    void ChangePressed();

    Ref<Image> icon;
    Ref<Label> descriptionText;
    Ref<Label> progressText;
    Ref<Label> rewardText;
    Ref<SceneObject> claimButton;
    Ref<SceneObject> changeButton;
    Ref<SceneObject> tick;
    Ref<SceneObject> claimableLook;
    Ref<SceneObject> claimedLook;
    Ref<Slider> progress;

    FIELDS(QuestUIView, gemIcon, icon, descriptionText, progressText, rewardText, claimButton, changeButton,
           tick, claimableLook, claimedLook, progress);
    HANDLERS(ClaimPressed, ChangePressed);

    int index = 0;
    RowAction claim;
    RowAction refresh;
};

} // namespace plum
