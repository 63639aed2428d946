#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"

#include <vector>

namespace plum {

class Button;
class Image;
class Label;
class PageView;
class ParticleSystem;

/// The round picture of one room.
class RoomPageElement : public Component {
public:
    void SetRoomSprite(Sprite picture);
    void SetUnLocked(int unlockedCount, int totalCount);
    void SetLocked();

    Ref<Button> button;

private:
    void ShowOpened(bool opened);

    /// Its parent is shown only for an unlocked room.
    Ref<Label> unlockCountText;
    Ref<Image> roomImage;
    Ref<SceneObject> padlock;

    FIELDS(RoomPageElement, button, unlockCountText, roomImage, padlock);
};

/// All rooms side by side. The one in the middle can be entered if it is unlocked. Entering another room
/// reloads the scene.
class RoomScrollPageView : public Component {
public:
    /// Null if there is no such page, or the pages have not been shown yet.
    RoomPageElement* GetRoomPageElement(int index) const;
    void OnRoomPressed(int index);
    void Exit();

    Ref<Button> enterButton;

private:
    void OnCreate() override;
    void OnShow() override;
    void OnLateUpdate() override;
    void OnSelectionPageChanged(int page);
    void OnEnter();
    void OnExit();

    float maxScale = 1;
    float minScale = 0.85f;
    /// From the middle, in world units.
    float distanceToMinScale = 100;
    Ref<Label> roomNameText;
    Ref<Label> descriptionText;
    /// Replaces the enter button, and explains how to unlock the room.
    Ref<SceneObject> lockedHint;
    Ref<PageView> scroll;
    /// These two shine behind an unlocked room.
    std::vector<Ref<ParticleSystem>> particleSystems;
    Ref<Image> lightImage;
    Ref<RoomPageElement> sampleRoomPage;

    FIELDS(RoomScrollPageView, maxScale, minScale, distanceToMinScale, roomNameText, descriptionText,
           enterButton, lockedHint, scroll, particleSystems, lightImage, sampleRoomPage);
    HANDLERS(OnEnter, OnExit);

    std::vector<Ref<RoomPageElement>> roomPages;
    int selectedRoomId = 0;
    float targetAlpha = 1;
};

} // namespace plum
