#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/device/Kit.h"

namespace game {

// Shows web addresses, pages of stores and new mails.
class Browser : public Kit<Browser> {
public:
    // In the desktop's own browser or mail program, beside this one. What is neither http, https nor mailto
    // is refused with a log line.
    virtual void open(const std::string& address);
};

// What was copied last. Without a window it is kept here, and no other program sees it.
class Clipboard : public Kit<Clipboard> {
public:
    virtual std::string text() { return text_; }
    virtual void setText(const std::string& text) { text_ = text; }

private:
    std::string text_;
};

// Makes the device shake. A desktop does not.
class Vibrator : public Kit<Vibrator> {
public:
    virtual bool isAvailable() { return false; }
    // Milliseconds of rest and of shaking, by turns. At its end the pattern goes on from the step `repeat`,
    // until it is cancelled; below 0 it ends.
    virtual void vibrate(const std::vector<int64_t>&, int32_t /*repeat*/) {}
    void vibrate(int64_t milliseconds = 70) { vibrate({0, milliseconds}, -1); }
    virtual void cancel() {}
};

// A phone's bars at the edges of the screen. A desktop has none.
class SystemBars : public Kit<SystemBars> {
public:
    // What may be set, by the numbers that phones know.
    static constexpr int32_t hideNavigation = 2, fullscreen = 4, layoutStable = 256,
                             layoutHideNavigation = 512, layoutFullscreen = 1024, immersive = 2048,
                             immersiveSticky = 4096;

    virtual void setVisibility(int32_t /*flags*/) {}
};

} // namespace game
