#pragma once

// The car port, where the player's food trucks stand and can be dragged about.

#include "core/singleton.h"
#include "match3/engine/root/game_manager.h"
#include "match3/scene/table_rows.h"

#include <optional>
#include <string>
#include <vector>

namespace plum {

class Animator;
class Camera;
class Image;
class Label;

/// The table of trucks. The level scene does not load it, so this does on first use.
const std::vector<FoodTruckinfo>& FoodTrucks();

/// One truck, or an empty place for one.
class CarPortTruck : public Component {
public:
    void SetInfo(std::optional<FoodTruckinfo> info);
    /// Gives a cursor that is shown the picture of the truck it carries, and clears any other.
    void UpdateCursor();

    void IdleTruck();
    void MoveTruck();
    void StopTruck();

    void CalculateTruck() {}

    void FoodTruckCombine() {}

    std::optional<FoodTruckinfo> m_Item;
    Ref<Image> m_sprIcon;
    bool m_isMyTruck = false;
    /// It is being dragged, and hidden meanwhile.
    bool m_isFoodTruckMove = false;
    Ref<Animator> ani;
    int index = 0;
    /// Optional.
    Ref<Label> gradetxt;

    FIELDS(CarPortTruck, m_sprIcon, index, gradetxt);
    HANDLERS(IdleTruck, MoveTruck, StopTruck);
};

/// Marks its object's rectangle as the place where the cursor touches a truck.
class TruckScript : public Component {
public:
    int Gettruckindex() const { return m_carporttruck->index; }

    Ref<CarPortTruck> m_carporttruck;
    int m_carporttruckindex = 0;

    FIELDS(TruckScript, m_carporttruck, m_carporttruckindex);
};

/// Follows the pointer, shows the truck that is dragged, and notices which other truck it is over. It needs
/// an `Image` beside it, and the same parent as the trucks.
class CursorManager : public OptionalSingleton<CursorManager> {
public:
    /// Shows that picture at the pointer; an empty name hides the cursor.
    static void Set(const std::string& spriteName);

    static void Clear() { Set(""); }

    bool IsShown() const;
    void OnDrop();
    /// Puts the truck down, unless the cursor is over another.
    void CursorReleas();

    void OnClick() {}

    void DragOVer() {}

    void DragOut() {}

    void DragEnd() {}

    /// By default the camera that draws it.
    Ref<Camera> uiCamera;
    /// The truck that is dragged.
    std::optional<FoodTruckinfo> m_Item;
    /// The truck under the cursor.
    int m_truckindex = kNoTruck;

    FIELDS(CursorManager, uiCamera);

private:
    static constexpr int kNoTruck = -1;

    void OnStart() override;
    void OnUpdate() override;

    void FollowPointer();
    int TouchedTruck() const;

    Ref<Image> mSprite;
};

/// Holds the trucks. Its buttons all lead to the pause popup.
class CarPortManager : public OptionalSingleton<CarPortManager> {
public:
    /// Shows three pictures in quick succession at a place in the world.
    void truckcombineeffect(Vec3 position);
    void trucksaletimedisplay(std::string text);
    /// Shows the first truck that is being dragged again, at the cursor.
    void CursorTruckDrop();

    void mybesttruckclick();
    void MoveToAlbum();
    void supersalepop();
    void tutorialturcksetting();

    bool MyFoodTruckChange(const FoodTruckinfo& /*info*/) { return false; }

    // These do nothing.

    void DropTruck() {}

    void Init() {}

    void MyfoodTruckNameChange() {}

    void MyFoodTruckSetting() {}

    void AddFoodTruck(int /*grade*/) {}

    void TestAddFoodTruck() {}

    void FoodTruckDestroy() {}

    std::vector<Ref<CarPortTruck>> m_MyFoodTruckList;
    Ref<Label> saletime;
    std::vector<Ref<SceneObject>> combinespr;
    int combineindex = 0;
    Vec3 combinePos{0};
    bool m_mybesttruckclickchk = false;

    // Places for the scene to fill; nothing here reads them.
    Ref<SceneObject> album, FoodTruck, SuperSaleIcon, m_truckshop;
    Ref<CarPortTruck> m_myBestFoodTruck;
    Ref<Label> m_mytruckname;
    std::vector<int> m_myFoodTruckindex;
    int m_nowTruckIndex = 0;

    FIELDS(CarPortManager, m_MyFoodTruckList, saletime, combinespr, album, FoodTruck, SuperSaleIcon,
           m_truckshop, m_myBestFoodTruck, m_mytruckname);
    HANDLERS(mybesttruckclick, MoveToAlbum, supersalepop, tutorialturcksetting);

private:
    Routine PlayCombinePictures();
};

/// The screen's root, for the state `CarPort`.
class UI_CarPort : public OptionalSingleton<UI_CarPort, UI_Base> {
public:
    void StartUI() override {}

    void EndUI() override {}

    /// Goes back to where the player came from: a level, its result, or else the world map.
    void MoveToWorldMap();

    Ref<CarPortManager> m_carportmanager;

    FIELDS_EXTENDING(UI_CarPort, UI_Base, m_carportmanager);
    HANDLERS(MoveToWorldMap);
};

/// The car port's background: a tap on it empties the cursor.
class BGManager : public Component {
    void OnClick();

    Ref<CursorManager> m_cursorManager;
    Ref<CarPortManager> m_carportManager;

    FIELDS(BGManager, m_cursorManager, m_carportManager);
    HANDLERS(OnClick);
};

} // namespace plum
