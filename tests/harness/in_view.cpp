#include "harness/in_view.h"

#include "match3/engine/match_manager.h"
#include "ui/popup/popup_base.h"
#include "ui/popup/popup_system.h"

#include <ostream>

namespace plum {

PopupType TopPopupType() {
    const PopupSystem* popups = PopupSystem::Existing();
    const PopupBase* popup = popups ? popups->TopPopup() : nullptr;
    return popup ? popup->type : PopupType::None;
}

int MovesLeft() {
    return MatchManager::Instance()->m_CSD->LimitMove();
}

void PrintTo(PopupType type, std::ostream* out) {
    *out << EnumName(type);
}

} // namespace plum
