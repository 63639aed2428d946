#pragma once

#include "core/enums.h"
#include "engine/graphics/sprite.h"
#include "engine/scene/binding.h"
#include "map3/play/loop/map_member.h"

#include <string>

namespace plum {

class BoosterGuideView;
class Button;
class Image;
class Label;

/// A booster of a map level, on its button in the head-up display. This base shows the stock and the lock,
/// sells more, and books a use. What the booster does is up to its subclass.
class Booster : public Component, protected MapMember {
public:
    /// Sets the button up. The panel calls it once it has given the booster its guide.
    virtual void ForceStart();
    /// A press of the button.
    virtual void UseBooster(bool isTutorial);
    virtual void CancelBooster();
    /// Shows the stock, unless the booster is locked.
    virtual void UpdateTextBoosterCount();

    void SetBoosterType(BoosterType type);
    void SetImage(Sprite picture);
    void SetLocked();

    void SetTextGuide(std::string key) { textGuide = std::move(key); }

    void SetUiIndex(int index) { uiIndex = index; }

    bool IsLocked() const { return locked; }

    /// How many the player has.
    int Stock() const;

    /// Nothing in the level forbids a booster now.
    static bool IsLevelReady();

    BoosterType boosterType = BoosterType::Hammer;
    Ref<BoosterGuideView> guideView;
    Ref<Button> button;
    /// The badge with the count.
    Ref<SceneObject> buttonNumberObj;

protected:
    /// Whether it can be used now. If it is locked the player is told, and without stock it is offered.
    bool CheckEnableBooster(bool isTutorial);
    /// Takes one from the stock and tells the level.
    void CompleteUseBooster();
    /// Shows or hides the glow of the button, and the guide.
    void ShowSelected(bool selected);

    /// Shown in place of the badge when the player has none.
    Ref<SceneObject> buttonBuy;
    /// A price in gems, for a booster that is bought by using it.
    Ref<SceneObject> cost;
    Ref<Image> itemImage;

private:
    void OnUpdate() override;

    void Caching();
    void OfferPurchase();

    Ref<Label> textBoosterCount;
    Ref<SceneObject> selectEffect;
    Ref<SceneObject> lockCover;
    /// A text key.
    std::string textGuide;
    int uiIndex = 0;
    bool locked = false;
};

} // namespace plum
