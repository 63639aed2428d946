#pragma once

#include "core/enums.h"
#include "engine/scene/binding.h"

#include <optional>

namespace plum {

/// Marks the widget that one kind of reward flies to: `"RewardDestination": "freeSpinTicket"`.
///
/// The home screen's widgets slide away while a popup is open, so it remembers its last visible position.
class RewardDestination : public Component {
public:
    /// Where a reward of this kind lands, in the popup camera's world space: on its widget, on its counter in
    /// the currency bar, or else near a corner of the screen.
    static Vec3 Of(RewardType kind);

private:
    void OnLateUpdate() override;
    bool IsInView() const;
    std::optional<Vec2> Place() const;

    RewardType type = RewardType::CurrencyCoin;

    FIELDS(RewardDestination, type);

    /// In screen coordinates.
    std::optional<Vec2> lastPlace;
    std::optional<Vec2> shownPlace;
};

} // namespace plum
