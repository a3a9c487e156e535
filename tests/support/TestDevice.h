/*
 * Gives a test its own folder, clipboard and browser, and puts the device's global settings back
 * when it ends.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/assets/Bundle.h"
#include "engine/device/Application.h"
#include "engine/device/Desktop.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/loop/FrameLoop.h"
#include "tests/support/TempFolder.h"

namespace game {

// A device as it comes from the shop: empty folders, no preferences, no key held.
class TestDevice {
public:
    TestDevice() { Folders::useBelow(folder.path); }
    // The body runs before the members are destroyed, so the bundles are unloaded and the last
    // frame is run while the folder still exists.
    ~TestDevice() {
        Application::goOn();
        Application::mayQuit = nullptr;
        Device::culture = "en-US";
        Screen::resize(1280, 720);
        for (Bundle* bundle : Bundle::all()) bundle->unload(true);
        Input::releaseAll();
        FrameLoop::step(0);
    }

    const TempFolder folder;
    Clipboard clipboard;

    // Notes the addresses for the test to compare, and opens nothing.
    struct SilentBrowser : Browser {
        std::vector<std::string> opened; // addresses
        void open(const std::string& address) override { opened.push_back(address); }
    } browser;
};

} // namespace game
