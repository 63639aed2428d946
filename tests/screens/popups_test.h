#pragma once

#include "harness/play_test.h"
#include "ui/popup/popup_system.h"

namespace plum {

/// Starts the services without a scene, for testing the home screen's popups.
class PopupsTest : public PlayTest {
protected:
    void SetUp() override { StartServices(); }

    /// Opens it, and waits until it has settled.
    PopupBase* Open(PopupType type) {
        PopupBase* popup = OpenPopup(type);
        StepSeconds(0.5f);
        return popup;
    }

    static std::vector<std::string> OpenedUrls() {
        std::vector<std::string> urls;
        for (const Json& url : Sent("device", "openUrl")) {
            urls.push_back(url.AsText());
        }
        return urls;
    }
};

} // namespace plum
