#include "events/collector/collector_button.h"

#include "core/records/player_data.h"
#include "engine/ui/slider.h"
#include "events/collector/collector.h"
#include "ui/popup/popup_system.h"

namespace plum {

REGISTER_COMPONENT(CollectorButton);

void CollectorButton::RefreshProgress() {
    // Call this first: it may start a new event.
    const bool running = CollectorUtility::Available();
    const PlayerCollectorData& data = PlayerData::Current().collectorData;

    noti->SetActive(running && (!data.isIntroduce || data.sliderCanMove));
    progress->SetValue(CollectorUtility::IsClaimable() ? 1 : CollectorUtility::GetCheckpointProgress());
}

void CollectorButton::ButtonPressed() {
    OpenPopup(PopupType::PopupCollector);
}

} // namespace plum
