#include "core/records/player_data.h"
#include "engine/base/text.h"
#include "engine/graphics/image.h"
#include "engine/scene/prefab.h"
#include "engine/ui/button.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_field.h"
#include "events/players/player_services.h"
#include "ui/popup/popup_animation.h"
#include "ui/popup/popup_base.h"
#include "ui/popup/popup_system.h"
#include "ui/widgets/avatars.h"

#include <vector>

namespace plum {

namespace {

constexpr int kColumns = 3;
constexpr int kRowsInView = 3;

int RowOf(int avatarNumber) {
    return (avatarNumber + kColumns - 1) / kColumns;
}

} // namespace

/// One avatar to choose from.
class PackAvt : public Component {
public:
    void Init(int avatarNumber, std::function<void(PackAvt&)> clickAction) {
        id = avatarNumber;
        check->SetActive(id == PlayerData::Current().userMainData.avId);
        icon->sprite = InforUserTable::Instance().GetSprite(id);
        button->clicked.Add(this, [this, clickAction] { Invoke(clickAction, *this); });
    }

    Ref<Image> icon;
    Ref<SceneObject> check;
    Ref<Button> button;

    FIELDS(PackAvt, icon, check, button);

    int id = 0;
};

/// Lets the player choose a name and an avatar. Only the save button changes the player data.
class PopupEditProfile : public PopupBase {
    void Show() override {
        canClose = true;
        if (listPacks.empty()) {
            InitIcon();
        }

        const int row = RowOf(tempId);
        const int rows = RowOf(static_cast<int>(listPacks.size()));
        const float position =
            row <= kRowsInView ? 1 : 1 - static_cast<float>(row) / static_cast<float>(rows);
        scrollRect->TweenVerticalPosition(position, 1).SetDelay(0.5f).SetEase(Ease::OutBack);
    }

    void Close(bool forceDestroying) override {
        Invoke(PostAnimateHideEvent);
        TerminateInternal(forceDestroying);
    }

    void InitIcon() {
        const User& user = PlayerData::Current().userMainData;
        profile->Init(user);
        tempId = user.avId;

        const int count = static_cast<int>(InforUserTable::Instance().elements.size());
        for (int id = 1; id <= count; ++id) {
            PackAvt* cell = Clone(avatarCellTemplate);
            cell->Owner()->name = fmt::format("Avatar{}", id);
            cell->Owner()->SetActive(true);
            cell->Init(id, [this](PackAvt& chosen) { SelectIcon(chosen); });
            listPacks.emplace_back(cell);
        }
    }

    void SelectIcon(const PackAvt& chosen) {
        tempId = chosen.id;
        for (const Ref<PackAvt>& cell : listPacks) {
            cell->check->SetActive(cell->id == tempId);
        }

        profile->SetAvatar(tempId);
        PopupAnimationUtility::AnimateScale(profile->Owner(), Ease::OutBack, 0.8f, 1, 0.25f);
    }

    void SaveProfile() {
        PlayerData& player = PlayerData::Current();
        if (const std::string_view name = Trim(textInput->Text()); !name.empty()) {
            player.userMainData.name = name;
        }
        player.userMainData.avId = tempId;
        player.isLocalDataChanged = true;

        PopupSystem::Instance().Save();
        if (PlayerServicesManager* services = PlayerServicesManager::Existing()) {
            services->CheckDataLocalDifferrnt();
        }
        CloseInternal();
    }

    Ref<PackUser> profile;
    Ref<PackAvt> avatarCellTemplate;
    Ref<TextField> textInput;
    Ref<ScrollView> scrollRect;

    FIELDS_EXTENDING(PopupEditProfile, PopupBase, profile, avatarCellTemplate, textInput, scrollRect);
    HANDLERS_EXTENDING(PopupBase, SaveProfile);

    /// The avatar chosen so far.
    int tempId = 0;
    std::vector<Ref<PackAvt>> listPacks;
};

REGISTER_COMPONENT(PackAvt);
REGISTER_COMPONENT(PopupEditProfile);

} // namespace plum
