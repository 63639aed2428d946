/*
 * Switches the overlay and its spinners; SetShow records the state, so that an OnStart that comes
 * later does not hide an overlay already shown.
 */
#include "older/shell/loading_overlay.h"

namespace plum {

REGISTER_COMPONENT(Older::Loading);

void Older::Loading::OnStart() {
    if (!m_isShow) {
        root->SetActive(false);
    }
}

void Older::Loading::SetShow(bool visible, LoadingType type) {
    root->SetActive(visible);
    m_isShow = visible;

    // Hiding leaves both spinners as they were.
    if (visible && (type == LoadingType::Circle || type == LoadingType::Icon)) {
        loading1->SetActive(type == LoadingType::Circle);
        loading2->SetActive(type == LoadingType::Icon);
    }
}

} // namespace plum
