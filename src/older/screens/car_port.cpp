#include "older/screens/car_port.h"

#include "engine/effects/animator.h"
#include "engine/game.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/image.h"
#include "engine/graphics/label.h"
#include "engine/input/input.h"
#include "match3/engine/level_view.h"
#include "match3/scene/text_tables.h"
#include "older/shell/pictures.h"
#include "older/shell/popup_manager.h"
#include "older/shell/wiring.h"
#include "services/device.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(CarPortTruck);
REGISTER_COMPONENT(TruckScript);
REGISTER_COMPONENT(CursorManager);
REGISTER_COMPONENT(CarPortManager);
REGISTER_COMPONENT(UI_CarPort);
REGISTER_COMPONENT(BGManager);

namespace {

/// The part of the view that the cursor keeps to, from (0, 0) at its lower left to (1, 1).
constexpr Rect kCursorRange{{0.15f, 0.2f}, {0.85f, 0.73f}};

constexpr int kCombinePictures = 3;
constexpr float kCombinePictureSeconds = 0.07f;
constexpr float kTutorialTruckOffset = 100;
constexpr float kTutorialDelay = 0.5f;
constexpr int kBackInLevelPopupIndex = 14;

/// A finger that is lifted counts as being at (0, 0); a mouse is always somewhere.
Vec2 PointerOrOrigin() {
    const bool isLifted = Service<DeviceService>().IsMobilePlatform() && !GameInput().IsPointerHeld();
    return isLifted ? Vec2(0) : GameInput().PointerPosition();
}

} // namespace

const std::vector<FoodTruckinfo>& FoodTrucks() {
    TableDataManager& tables = TableDataManager::Instance();
    if (tables.m_Foodtruck.empty()) {
        tables.Load_FoodTruck();
    }
    return tables.m_Foodtruck;
}

void CarPortTruck::SetInfo(std::optional<FoodTruckinfo> info) {
    ani = Owner()->GetComponentInChildren<Animator>();
    m_Item = info;
    m_isMyTruck = info.has_value();

    m_sprIcon->Owner()->SetActive(m_isMyTruck);
    if (info) {
        m_sprIcon->sprite = OlderPicture(std::to_string(info->grade));
        m_sprIcon->SetNativeSize();
    }
    if (gradetxt) {
        gradetxt->Owner()->SetActive(false);
        gradetxt->SetNumber(index);
    }
}

void CarPortTruck::UpdateCursor() {
    const CursorManager* cursor = CursorManager::Instance();
    if (cursor && cursor->IsShown() && cursor->m_Item) {
        CursorManager::Set(std::to_string(cursor->m_Item->grade));
    } else {
        CursorManager::Clear();
    }
}

void CarPortTruck::IdleTruck() {
    SetFlag(ani, "IDLE_CHK", true);
}

void CarPortTruck::MoveTruck() {
    SetFlag(ani, "MOVE_CHK", true);
}

void CarPortTruck::StopTruck() {
    SetFlag(ani, "STOP_CHK", true);
}

void CursorManager::Set(const std::string& spriteName) {
    CursorManager* cursor = Instance();
    if (!cursor || !cursor->mSprite) {
        return;
    }

    cursor->mSprite->SetEnabled(!spriteName.empty());
    if (!spriteName.empty()) {
        cursor->mSprite->sprite = OlderPicture(spriteName);
        cursor->mSprite->SetNativeSize();
        cursor->FollowPointer();
    }
}

bool CursorManager::IsShown() const {
    return mSprite && mSprite->IsEnabled();
}

void CursorManager::OnStart() {
    m_truckindex = kNoTruck;
    mSprite = Owner()->GetComponent<Image>();
    if (!uiCamera) {
        uiCamera = Camera::For(Owner());
    }
}

void CursorManager::OnUpdate() {
    FollowPointer();
    m_truckindex = IsShown() ? TouchedTruck() : kNoTruck;
}

void CursorManager::FollowPointer() {
    const Vec2 pointer = PointerOrOrigin();
    SceneObject* cursor = Owner();

    if (uiCamera) {
        const Rect screen = Viewport();
        const Vec2 share =
            glm::clamp((pointer - screen.min) / screen.Size(), kCursorRange.min, kCursorRange.max);
        cursor->SetWorldPosition(uiCamera->ScreenToWorld(screen.min + share * screen.Size()));
    } else {
        cursor->SetLocalPosition(pointer - Game::Current().ScreenSize() / 2.0f);
    }
    cursor->SetLocalPosition(glm::roundEven(Vec2(cursor->position)));
}

int CursorManager::TouchedTruck() const {
    const Rect own = Owner()->WorldRect();
    for (const TruckScript* truck : Owner()->Parent()->GetComponentsInChildren<TruckScript>()) {
        if (truck->Owner()->IsActive() && !own.Intersection(truck->Owner()->WorldRect()).IsEmpty()) {
            return truck->Gettruckindex();
        }
    }
    return kNoTruck;
}

void CursorManager::OnDrop() {
    LogInfo("OnDrop::::::::::::::::::::::::::");
    CursorReleas();
}

void CursorManager::CursorReleas() {
    PlayLevelSound(LevelClip::Button);
    if (IsShown() && m_truckindex == kNoTruck) {
        CarPortManager::Instance()->CursorTruckDrop();
        Clear();
    }
}

void CarPortManager::truckcombineeffect(Vec3 position) {
    combinePos = position;
    StartRoutine(PlayCombinePictures());
}

Routine CarPortManager::PlayCombinePictures() {
    combineindex = 0;
    for (SceneObject* picture : combinespr) {
        picture->SetActive(false);
        picture->SetWorldPosition(combinePos);
    }

    for (int shown = 0; shown < kCombinePictures; ++shown) {
        combinespr.at(shown)->SetActive(true);
        co_await Seconds(kCombinePictureSeconds);
        combinespr[shown]->SetActive(false);
    }
}

void CarPortManager::trucksaletimedisplay(std::string text) {
    saletime->SetText(std::move(text));
}

void CarPortManager::CursorTruckDrop() {
    for (CarPortTruck* truck : m_MyFoodTruckList) {
        if (std::exchange(truck->m_isFoodTruckMove, false)) {
            truck->Owner()->SetActive(true);
            truck->Owner()->position = CursorManager::Instance()->Owner()->position;
            return;
        }
    }
}

void CarPortManager::mybesttruckclick() {
    m_mybesttruckclickchk = true;
    OpenPopup(PopupType::PopupPause);
}

void CarPortManager::MoveToAlbum() {
    OpenPopup(PopupType::PopupPause);
}

void CarPortManager::supersalepop() {
    PlayLevelSound(LevelClip::Button);
    OpenPopup(PopupType::PopupPause);
}

void CarPortManager::tutorialturcksetting() {
    m_MyFoodTruckList.at(0)->Owner()->position = Vec3(-kTutorialTruckOffset, 0, 0);
    m_MyFoodTruckList.at(1)->Owner()->position = Vec3(kTutorialTruckOffset, 0, 0);
    After(kTutorialDelay, [] { OpenPopup(PopupType::PopupPause); });
}

void UI_CarPort::MoveToWorldMap() {
    PlayLevelSound(LevelClip::Button);

    GameManager* root = GameManager::Instance();
    const bool cameFromLevel = root->playstatechk || root->gameresultchk;
    root->SetGameState(cameFromLevel ? GAMESTATE::ThreeMatch : GAMESTATE::WorldMap);
    if (root->gameresultchk) {
        OpenPopup(PopupType::PopupGameComplete);
    } else if (root->playstatechk) {
        Popup_Manager::Instance().popup_index = kBackInLevelPopupIndex;
    }

    root->playstatechk = false;
    root->gameresultchk = false;
}

void BGManager::OnClick() {
    m_cursorManager->m_Item.reset();
    CursorManager::Clear();
    LogInfo("BG Click:::::::::::::::::");
}

} // namespace plum
