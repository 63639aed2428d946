#pragma once

#include "core/enums.h"
#include "engine/scene/binding.h"

#include <optional>

namespace plum {

/// Marks the widget that one kind of reward flies to: `"RewardDestination": "freeSpinTicket"`.
///
/// The home screen's widgets slide away while a popup is up, so it remembers where it last rested in view.
class RewardDestination : public Component {
public:
    /// Where a reward of this kind lands, in the popup camera's world: on its widget or its counter in the
    /// currency bar, and without either near a corner of the screen.
    static Vec3 Of(RewardType kind);

private:
    void OnLateUpdate() override;
    bool IsInView() const;

    RewardType type = RewardType::CurrencyCoin;

    FIELDS(RewardDestination, type);

    /// Screen points.
    Vec2 lastPlace{0};
    std::optional<Vec2> shownPlace;
};

} // namespace plum
