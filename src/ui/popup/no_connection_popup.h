#pragma once

#include "ui/popup/popup_base.h"

namespace plum {

/// Says that the internet is needed, and closes by itself as soon as there is a connection.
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
