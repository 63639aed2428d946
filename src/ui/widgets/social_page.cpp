#include "ui/widgets/social_page.h"

#include "core/build_settings.h"
#include "core/util/service_utility.h"

namespace plum {

REGISTER_COMPONENT(SocialPage);

void SocialPage::Open() {
    StartRoutine(TryAppThenBrowser());
}

// Nothing tells whether the network's own app is installed, except that it takes over the screen.
Routine SocialPage::TryAppThenBrowser() {
    leftApp = false;
    ServiceUtility::OpenUrl(BuildSettings::Instance().socialAppLink);
    co_await Seconds(1);
    if (!leftApp) {
        ServiceUtility::OpenUrl(BuildSettings::Instance().socialPageUrl);
    }
}

} // namespace plum
