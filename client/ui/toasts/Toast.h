#pragma once

#include <string>
#include <utility>
#include <vector>

#include "client/ui/toasts/FadingStrip.h"
#include "client/ui/toasts/ToastKey.h"

namespace game {

// Tells the player something that needs no answer, such as why a click was refused. A new text takes the
// place of the one on the screen.
//
//     Toast::ShowMsg(Toast::KeyWithParam("contents.level", {level}));
class Toast : public FadingStrip {
public:
    Ref<Label> textUILabel;

    static ToastKey Key(std::string key) { return ToastKey(std::move(key)); }
    static ToastKey Key(std::string category, std::string key) {
        return {std::move(category), std::move(key)};
    }
    static ToastKey KeyWithParam(std::string key, std::vector<FormatArg> param) {
        return {"", std::move(key), std::move(param)};
    }
    static ToastKey KeyWithParam2(std::string category, std::string key, std::vector<FormatArg> param) {
        return {std::move(category), std::move(key), std::move(param)};
    }

    // Nothing for a key or a text that is empty.
    static void ShowMsg(const ToastKey& key);
    static void ShowMsg(const std::string& msg);
    static void SkipToast(); // takes it off the screen
    static bool isShown();

    void bare() override { makeStrip("textUILabel"); }
    COMPONENT

private:
    inline static Ref<Toast> instance_;
};

// The same in another look, for announcements.
class SplashMessage : public FadingStrip {
public:
    Ref<Label> msgText;

    static void ShowMsg(const ToastKey& key);
    static void ShowMsg(const std::string& msg);

    void bare() override { makeStrip("msgText"); }
    COMPONENT

private:
    inline static Ref<SplashMessage> instance_;
};

} // namespace game
