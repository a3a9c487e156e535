#pragma once

#include <any>
#include <concepts>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "client/ui/windows/BGLayer.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/WidgetWindow.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Button.h"

namespace game {

// The windows of a scene. A window is found by its class; it is made from "Ui/Windows/" and the name of its
// class when it is first asked for, and kept until the scene ends. In a scene without a manager every call
// does nothing and gives none.
//
//     WindowManager::open<GuildWindow>(true, guildId);
//     WindowManager::Invalidate(); // data has changed: every open window is drawn anew in the next frame
class WindowManager : public Component {
public:
    Ref<WidgetWindow> root;
    Ref<WidgetWindow> overlayRoot; // for windows that stay above all others
    Ref<Modal> modal;              // between both
    Ref<BGLayer> bg;
    Ref<Camera> uiCameraBg; // draws the background, where it has one of its own
    Ref<Button> Btn_ReportBug;

    static WindowManager* instance();

    // --- Windows by their class ---
    // With loadIfNotExists it is made, hidden, when there is none yet. A name tells windows of one class
    // apart: it is that of the template, and the window's object begins so.
    template <class T>
    static T* get(bool loadIfNotExists, std::string_view windowName = {}) {
        return static_cast<T*>(get(kind<T>(), loadIfNotExists, windowName));
    }
    template <class T>
    static T* getOverlay(bool loadIfNotExists) {
        return static_cast<T*>(getOverlay(kind<T>(), loadIfNotExists));
    }
    template <class T>
    static bool isOpened(bool checkOnlyFront = true) {
        const T* window = get<T>(false);
        return window && window->isOpened(checkOnlyFront);
    }
    // First closes all others with clearWindowStack. Gives the window also when a check refuses it: then it
    // stays closed.
    template <class T>
    static T* open(bool clearWindowStack = false, std::any param = {}, std::any paramEx = {}) {
        return static_cast<T*>(open(kind<T>(), clearWindowStack, std::move(param), std::move(paramEx)));
    }
    // By its template's name, without checks and what follows an opening.
    template <class T, std::convertible_to<std::string_view> Name>
    static T* open(const Name& windowName, bool clearWindowStack = false, std::any param = {},
                   std::any paramEx = {}) {
        return static_cast<T*>(
            openNamed(kind<T>(), windowName, clearWindowStack, std::move(param), std::move(paramEx)));
    }
    // Made when there is none yet, and then active, but not opened.
    template <class T>
    static T* openSimple() {
        return static_cast<T*>(openSimple(kind<T>()));
    }
    template <class T>
    static void toggle(bool clearWindowStack = false, std::any param = {}) {
        T* window = get<T>(true);
        if (window && window->isOpened()) {
            window->Close();
        } else {
            open<T>(clearWindowStack, std::move(param));
        }
    }
    // After so many seconds of game time, at the earliest in the next frame, and once waitUntil holds.
    template <class T>
    static void delayedOpen(float delay, bool clearWindowStack = false, std::any param = {},
                            std::function<void(T&)> callback = nullptr,
                            std::function<bool()> waitUntil = nullptr) {
        later(delay, std::move(waitUntil), [=, param = std::move(param), callback = std::move(callback)] {
            T* window = open<T>(clearWindowStack, param);
            if (window && callback) callback(*window);
        });
    }

    // --- Windows by the name of their class. Players go there by client/ui/windows/Ways.h ---
    // As get<T>, getOverlay<T> and open<T>. None, and a line in the log, when no window is called so.
    static WidgetWindow* get(std::string_view window, bool loadIfNotExists);
    static WidgetWindow* getOverlay(std::string_view window, bool loadIfNotExists);
    static WidgetWindow* open(std::string_view window, bool clearWindowStack, std::any param = {},
                              std::any paramEx = {});

    // --- All windows ---
    // The one on top, a popup before all others: what the back key does unless IMainUI takes it.
    static void closeTop();
    static void close();
    static void Invalidate();
    static void InvalidateImmediate();
    // The root alone.
    static void InvalidateAt(uint32_t usec);
    static void InvalidateAtTick(int64_t tick);
    static void DestroyWindowsOnClear();
    static void Destroy();

    // --- Others that take part in each opening by class ---
    // False refuses the window. One for each owner, with which it ends.
    using CheckWindowAvailable = std::function<bool(const ComponentType& window)>;
    using WindowOpenAfterAction = std::function<void()>;
    static void RegisterWindowCheck(Object* owner, CheckWindowAvailable check);
    static void UnRegisterWindowCheck(const Object* owner);
    static void RegisterWindowOpenAction(Object* owner, WindowOpenAfterAction action);
    static void UnRegisterWindowOpenAction(const Object* owner);

    // The picture behind the windows; none removes it. It takes the place of the scene.
    void setBg(Texture* picture);
    // True when a picture covers the scene: its camera and what floats above its units go until it is false.
    static Event<bool> covered;
    static Event<> reportingBug; // Btn_ReportBug was clicked

    void onCreate() override;
    void onLateFrame() override;
    COMPONENT

private:
    // A class of windows.
    struct Kind {
        const ComponentType& type;
        WidgetWindow* (*make)(std::string_view path, SceneObject* parent);
    };
    template <class T>
    static const Kind& kind() {
        static_assert(std::is_same_v<decltype(&T::authored), void (T::*)(Authored&)>,
                      "COMPONENT is missing in the window's class");
        static const Kind kind{T::classType(), [](std::string_view path, SceneObject* parent) {
                                   return static_cast<WidgetWindow*>(Templates::make<T>(path, parent));
                               }};
        return kind;
    }
    static std::optional<Kind> kindOf(std::string_view window);
    static WidgetWindow* get(const Kind& kind, bool load, std::string_view name);
    static WidgetWindow* getOverlay(const Kind& kind, bool load);
    static WidgetWindow* open(const Kind& kind, bool clear, std::any param, std::any paramEx);
    static WidgetWindow* openNamed(const Kind& kind, std::string_view name, bool clear, std::any param,
                                   std::any paramEx);
    static WidgetWindow* openSimple(const Kind& kind);
    static WidgetWindow* load(const Kind& kind, std::string_view name, WidgetWindow& parent);
    static bool mayOpen(const ComponentType& window);
    static void later(float delay, std::function<bool()> condition, std::function<void()> action);
    Routine waitAndDo(float delay, std::function<bool()> condition, std::function<void()> action);

    template <class Callback>
    struct Registered {
        Ref<const Object> owner;
        Callback call;
    };
    static std::vector<Registered<CheckWindowAvailable>> wndAvailableCheckers;
    static std::vector<Registered<WindowOpenAfterAction>> windowOpenAfterActions;
    inline static Ref<WindowManager> _instance;
};

} // namespace game
