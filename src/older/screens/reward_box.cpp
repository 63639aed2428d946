/*
 * Carries the gold box from its tap to the piece on the board. `Init` closes and hides it,
 * `AppearADRewardBox` lets it grow, and a tap spends `CanUse` on a video request. A watched video
 * sets the animator's flag, and the clip's event then calls `RewardAnimation`, which draws a prize
 * and hands it to the board's placer. The placer answers with cells through `ItemEffect`, which
 * aims the tweeners that `ClickAnimation` runs.
 */
#include "older/screens/reward_box.h"

#include "ads/advertisement_manager.h"
#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/effects/animator.h"
#include "engine/effects/particle_system.h"
#include "engine/graphics/image.h"
#include "engine/ui/button.h"
#include "match3/engine/match_manager.h"
#include "match3/scene/level_camera.h"
#include "match3/scene/text_tables.h"
#include "older/motion/sequences.h"
#include "older/motion/tweeners.h"
#include "older/shell/pictures.h"
#include "older/shell/wiring.h"
#include "ui/popup/popup_utility.h"

namespace plum {

REGISTER_COMPONENT(UI_ADPresent);

namespace {

constexpr int kBoxChild = 0;
constexpr int kPieceChild = 2;

void SetAllActive(const std::vector<Ref<SceneObject>>& objects, bool active) {
    for (SceneObject* object : objects) {
        object->SetActive(active);
    }
}

} // namespace

void UI_ADPresent::Init() {
    CanUse = true;
    SetAllActive(DeactiveObjectList, false);
    SetAllActive(ActiveObjectList, true);
    if (cover) {
        cover->Enable();
    }

    ShowBoxPicture(CloseBoxSpriteName);
    SetButtonEnabled(true);
    // The next flight is aimed from here.
    MoveItems.at(0)->ResetToBeginning();
    // `at` on the line before throws on an empty list, so the unchecked accesses to the first
    // mover rest on `Init` having run.
    MoveItems[0]->Owner()->SetScale(1);
    SceneObject* piece = Owner()->Child(kPieceChild);
    piece->Child(0)->GetComponent<Image>()->color = kWhite;
    piece->SetActive(false);

    Owner()->GetComponent<Tweener>()->SetEnabled(false);
    // The box stays active but has no size. Only the tweener that `AppearADRewardBox` restarts
    // brings it into view.
    Owner()->SetScale(0);
    _Effect->Owner()->SetActive(false);
    Visible = false;
}

void UI_ADPresent::AppearADRewardBox() {
    // The old value decides, so a second call while the box is up does not restart its growth.
    if (!std::exchange(Visible, true)) {
        ShowBoxPicture(CloseBoxSpriteName);
        Owner()->GetComponent<Tweener>()->Restart();
    }
}

void UI_ADPresent::OnClickBox() {
    // Spent before the video is asked for, so a second tap during the wait does nothing. After a
    // watched video it stays false until `Init`, which limits the box to one prize.
    if (!std::exchange(CanUse, false)) {
        return;
    }

    Ads().ShowRewardedAd("UI_ADPresent", WhileAlive(this, [this] { BoxOpenAnimation(); }),
                         WhileAlive(this, [this] {
                             // A failed video costs nothing: the same box can be tapped again.
                             CanUse = true;
                             PopupUtility::OpenPopupLiteMessage("Opps! Video error, Please try agaim");
                         }));
}

void UI_ADPresent::BoxOpenAnimation() {
    SetAllActive(HideObjects, false);
    SetFlag(Owner()->GetComponent<Animator>(), BoxOpenAnimKey, true);
}

void UI_ADPresent::RewardAnimation() {
    // Takes back the flag that `BoxOpenAnimation` set, so that a later opening can raise it again.
    SetFlag(Owner()->GetComponent<Animator>(), BoxOpenAnimKey, false);
    ShowBoxPicture(OpenBoxSpriteName);
    _Effect->Owner()->SetActive(true);
    _Effect->Play();
    SetButtonEnabled(false);

    const ItemType type = GetItemType();
    // Drawn even when the type is `None` or a rainbow, which need no colour. Both draws use the
    // rules' generator, so leaving this one out could change what later draws give.
    const ColorType color = GetAppearColorType();
    SetAllActive(HideObjects, false);
    // With `None` the box still opens and plays its effect, but no piece is shown or placed.
    if (type != ItemType::None) {
        ShowPiece(type, color);
        MatchManager::Instance()->placer.AD_BonusItem(
            [this](const std::vector<Vec3>& cells) { ItemEffect(cells); }, ClickAnimation->GetAllDelay(),
            {{type, color}});
    }

    StartRoutine(ClickAnimation->RunAnimation([this] {
        MoveItems[0]->Owner()->SetScale(1);
        SetAllActive(HideObjects, false);
    }));
}

void UI_ADPresent::ShowPiece(ItemType type, ColorType color) {
    // One piece is given, so only the first mover stays visible.
    for (PositionTweener* item : MoveItems) {
        item->Owner()->SetActive(item == MoveItems[0]);
    }
    // Picture names are in lower case: a bomb of colour 3 gives "item_03_Bomb", which is looked up
    // as "item_03_bomb".
    MoveItems[0]->Owner()->GetComponentInChildren<Image>()->sprite =
        OlderPicture(ToLower(GetItemString(type, color)));
}

void UI_ADPresent::ItemEffect(const std::vector<Vec3>& boardPositions) {
    // Cells and movers pair up by index. With two cells and one mover, the first cell is aimed at
    // and the second is only logged.
    for (int index = 0; index < std::ssize(boardPositions); ++index) {
        if (HasIndex(MoveItems, index)) {
            MoveItems[index]->end = MoveItems[index]->Owner()->WorldToLocal(BoardToUi(boardPositions[index]));
        } else {
            LogError("MoveItems Not contain  : {}", index);
        }
    }
}

void UI_ADPresent::OnClickSkip() {
    MatchManager::Instance()->SetMatchState(MatchState::Playing);
}

ItemType UI_ADPresent::GetItemType() {
    const TableDataManager& tables = TableDataManager::Instance();
    // Without a positive total there is no range to draw from.
    if (tables.total_prob <= 0) {
        return ItemType::None;
    }
    return tables.GetADPresent(RulesRandom().Range(0, tables.total_prob))->item_type;
}

ColorType UI_ADPresent::GetAppearColorType() {
    return RulesRandom().Pick(MatchManager::Instance()->m_AppearColor);
}

std::string UI_ADPresent::GetItemString(ItemType type, ColorType color) {
    switch (type) {
    case ItemType::Line_X:
    case ItemType::Line_Y:
    case ItemType::Line_C:
    case ItemType::Bomb: return fmt::format("item_0{}_{}", static_cast<int>(color), EnumName(type));
    case ItemType::Rainbow: return "item_rainbow";
    default: return "";
    }
}

void UI_ADPresent::ShowBoxPicture(const char* name) {
    Owner()->Child(kBoxChild)->GetComponent<Image>()->sprite = OlderPicture(name);
}

void UI_ADPresent::SetButtonEnabled(bool on) {
    // The button may be missing, unlike the tweener and the animator, which are used unchecked.
    if (Button* button = Owner()->GetComponent<Button>()) {
        button->SetEnabled(on);
    }
}

} // namespace plum
