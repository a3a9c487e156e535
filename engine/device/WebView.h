#pragma once

#include <string>

#include "core/generic/Event.h"
#include "engine/device/Kit.h"
#include "engine/objects/Component.h"

namespace game {

// A web page on the screen, within its object's rectangle. What shows it is the kit WebPages.
class WebView : public Component {
public:
    std::string userAgent; // from the next page on
    bool handlesBackKey = true;

    void load(const std::string& address);
    void runScript(const std::string& script);
    void clearCache();
    const std::string& address() const { return address_; } // that was loaded last

    // --- What happens on the page ---
    Event<const std::string&> pageStarted;           // its address
    Event<int32_t, const std::string&> pageFailed;   // HTTP status or 0, address
    Event<int32_t, const std::string&> pageFinished; // the same
    Event<const std::string&> messageReceived; // the page went to an address that begins with messageScheme
    Event<> closing;                           // the player closed it

    static constexpr const char* messageScheme = "game://";
    COMPONENT

private:
    std::string address_;
};

// Shows web pages within the program. Without it a page opens beside it, in the player's browser, and the
// view fails in a later frame. A test plays the pages by calling the view's events.
class WebPages : public Kit<WebPages> {
public:
    virtual bool isAvailable() { return false; }
    virtual void load(WebView& view);
    virtual void runScript(WebView&, const std::string&) {}
    virtual void clearCache(WebView&) {}
    virtual void clearCookies() {} // of all pages
};

} // namespace game
