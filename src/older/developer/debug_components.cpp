// Components for developers' own scenes. No scene of the game holds one.

#include "core/sound/audio.h"
#include "core/tables/server_data_table.h"
#include "engine/base/text.h"
#include "engine/graphics/label.h"
#include "engine/input/input.h"
#include "engine/input/touch_area.h"
#include "engine/ui/text_field.h"

namespace plum {

namespace {

/// Tells in the label beside it where the pointer is and what lies under it.
class DebugEventSystem : public Component {
    void OnUpdate() override {
        const Vec2 pointer = GameInput().PointerPosition();
        const TouchArea* area = HitTest(pointer).area;
        Ref(Owner()->GetComponent<Label>())
            ->SetText(fmt::format("Pointer: {:.0f}, {:.0f}\nOver: {}", pointer.x, pointer.y,
                                  area ? area->Owner()->Path() : "nothing"));
    }
};

class ResetEventSystem : public ComponentSingleton<ResetEventSystem> {};

class EventLogger : public Component {};

/// Clicks when the number typed in is a level.
class LevelInputField : public Component {
    void LoadLevel() {
        const int level = ParseInt(levelText->Text()).value_or(0);
        if (level >= 1 && level <= ServerDataTable::Instance().MAX_LEVEL) {
            AudioManager::Play_SFX(AudioClipId::ButtonClick);
        }
    }

    Ref<TextField> levelText;

    FIELDS(LevelInputField, levelText);
    HANDLERS(LoadLevel);
};

} // namespace

REGISTER_COMPONENT(DebugEventSystem);
REGISTER_COMPONENT(ResetEventSystem);
REGISTER_COMPONENT(EventLogger);
REGISTER_COMPONENT(LevelInputField);

} // namespace plum
