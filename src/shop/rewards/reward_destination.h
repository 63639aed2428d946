#pragma once

#include "core/enums.h"
#include "engine/scene/binding.h"

#include <optional>

namespace plum {

/// Marks the widget that one kind of reward flies to: `"RewardDestination": "freeSpinTicket"`. One without a
/// kind, `"RewardDestination": {}`, gets all boosters and tickets that have no widget of their own.
///
/// The home screen's widgets slide away while a popup is open, so it remembers its last visible position.
class RewardDestination : public Component {
public:
    /// Where a reward of this kind lands, in the popup camera's world space: on its widget, or where the
    /// screen would have it.
    static Vec3 Of(RewardType kind);

private:
    void OnLateUpdate() override;
    static const RewardDestination* Find(std::optional<RewardType> kind);
    bool IsInView() const;

    std::optional<RewardType> type;

    FIELDS(RewardDestination, type);

    /// In screen coordinates.
    std::optional<Vec2> lastPlace;
    std::optional<Vec2> shownPlace;
};

} // namespace plum
