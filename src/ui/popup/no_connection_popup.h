#pragma once

#include "ui/popup/popup_base.h"

namespace plum {

/// Says that the internet is needed, and goes by itself as soon as it is there.
class PopupNoConnection : public PopupBase {
public:
    void Show() override;
    /// Closes it even while it opens.
    void StopAndClose();

private:
    /// Opens the device's network settings.
    void BtnOk();
    Routine CheckInternet();

    HANDLERS_EXTENDING(PopupBase, BtnOk, StopAndClose);

    RoutineHandle internetCheckRoutine;
};

} // namespace plum
