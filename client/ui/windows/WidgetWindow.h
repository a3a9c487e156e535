#pragma once

#include <any>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "client/ui/windows/IContentsButton.h"
#include "client/ui/windows/WidgetBase.h"
#include "client/ui/windows/WidgetFadeInEffect.h"
#include "core/generic/Exception.h"
#include "engine/assets/Texture.h"

namespace game {

// A window. It is open while its object is active; WindowManager opens it and keeps it for the next time.
//
//     class GiftWindow : public WidgetWindow {
//     public:
//         Ref<Label> message;
//         Ref<Button> Btn_Take;
//         void onCreate() override;     // binds the buttons
//         void DoInvalidate() override; // message->setText(getParam<std::string>());
//         COMPONENT
//     };
//     WindowManager::open<GiftWindow>(false, std::string("For you"));
//
// The windows below its own object are its children. Handlers and hooks may open, close and destroy any of
// them.
class WidgetWindow : public WidgetBase {
public:
    // --- Set by its template ---
    Ref<Texture> bgSprite; // covers the screen behind it
    std::vector<Ref<IContentsButton>> contentsBtns;
    std::vector<Ref<WidgetFadeInEffect>> widgetFadeInEffects;
    bool destroyOnClear = false; // it goes when the windows are cleared, else it is kept
    bool showCloseBtn = true;    // the shared close button and the back key close it
    bool showCloseBtnLine = true;

    // --- What it was opened with. They stay until the next time ---
    std::any param, paramEx;
    // Throws when it is of another type. Absent, it reads as none where T has that, or as an empty text.
    template <class T>
    T getParam() const {
        return as<T>(param);
    }
    template <class T>
    T getParamEx() const {
        return as<T>(paramEx);
    }
    void clearParam() { param.reset(); }

    std::function<void()> onClosed; // after it was closed, not when it was only hidden

    // --- What kind of window it is ---
    // The back key closes it although it does not want the close button.
    virtual bool shouldBeOnCloseBtnList() const { return false; }
    // It fills the screen: others are hidden while it is open. False for a popup.
    virtual bool closeOthers() const { return true; }
    // It is hidden by such a window, and with its parent.
    virtual bool shouldBeClosedByOthers() const { return true; }
    // At the end of its opening.
    virtual void OnPostShow() {}
    // Beside the close button.
    virtual std::string GetTitle() const;

    // --- Open and closed ---
    void Show(bool show) override;
    // It leaves the stack of windows, and what it covered may be shown again.
    bool Close() override;
    // Also the open windows below it.
    void Invalidate() override;
    // Only those below it.
    void InvalidateImmediate();
    // With checkOnlyFront false also while another window covers it.
    bool isOpened(bool checkOnlyFront = true) const;
    void Destroy();

    // --- Its children ---
    const std::vector<Ref<WidgetWindow>>& windows();
    void addChildWindow(WidgetWindow* window);
    // The first one of exactly this class whose object's name begins so, or none.
    WidgetWindow* getWindow(const ComponentType& type, std::string_view name = {});
    template <class T>
    T* getWindow(std::string_view name = {}) {
        return static_cast<T*>(getWindow(T::classType(), name));
    }
    WidgetWindow* getOpened(const WidgetWindow* except = nullptr);
    // What it shows is logged, but opens all the same, when one of its steps throws.
    void openChildWindow(WidgetWindow* window, std::any param = {}, std::any paramEx = {},
                         bool applyCloseBtn = true);
    // None when there is no such child. Others of its class stay open, paramEx stays, and there is no
    // OnPostShow.
    template <class T>
    T* openChildWindow(std::any param = {}, bool applyCloseBtn = true) {
        return static_cast<T*>(openChildWindow(T::classType(), std::move(param), applyCloseBtn));
    }
    void closeChildAll();
    // Refreshes a child that is as wanted already.
    static void SetActiveChild(WidgetBase& child, bool show);
    void DestroyOnClear();

    COMPONENT

private:
    template <class T>
    static T as(const std::any& value) {
        if (const T* found = std::any_cast<T>(&value)) return *found;
        const bool absent = !value.has_value() || value.type() == typeid(nullptr);
        if constexpr (std::is_same_v<T, std::string>) {
            if (const auto* text = std::any_cast<const char*>(&value)) return *text;
            if (absent) return {};
        } else if constexpr (requires(const T& none) { none == nullptr; }) {
            if (absent) return T(nullptr);
        }
        throw InvalidCastException("Specified cast is not valid.");
    }
    WidgetWindow* openChildWindow(const ComponentType& type, std::any param, bool applyCloseBtn);
    void openChild(WidgetWindow& window, bool hideItsClass, bool applyCloseBtn);
    void showChild(WidgetWindow& window, bool hideItsClass);

    std::vector<Ref<WidgetWindow>> _windows;
    bool listed_ = false; // the children that its object had were looked up
    bool closed_ = false; // since it was opened the last time
};

} // namespace game
