#pragma once

#include <string>

namespace plum {

class PopupLiteMessage;

/// Shortcuts for showing the player a message.
namespace PopupUtility {

/// Whether the popup system exists; without it the toast calls do nothing.
bool IsAvailable();

/// Shows one line, already translated, for two seconds; the stack of popups is not touched.
void OpenPopupLiteMessage(std::string text);
void ForceClosePopupLiteMessage();
PopupLiteMessage* GetPopupLiteMessage();

/// The popup on top hides until this one has gone.
void ShowPopupNoConnection();

} // namespace PopupUtility

} // namespace plum
