/*
 * Finds, loads, opens and closes the windows of a scene, which are children of root or
 * overlayRoot. Calls by class and calls by name meet in a Kind, which pairs a component type with
 * the function that makes it from a template. From there get() looks among root's children and
 * falls back to load(), while open() also asks the registered checks, shows the window and runs
 * the registered actions. onLateFrame() watches for a new game day and the back key.
 */
#include "client/ui/windows/WindowManager.h"

#include <algorithm>
#include <utility>

#include "client/platform/services/PelandroMgr.h"
#include "client/ui/buttons/BackButtonHandler.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/PopupWindow.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/IMainUI.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/time/TimeUtil.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"

namespace game {

// With constinit these lists are ready before any dynamic initialisation runs, so a static object
// of another source file may register here whatever the order of start-up.
constinit std::vector<WindowManager::Registered<WindowManager::CheckWindowAvailable>>
    WindowManager::wndAvailableCheckers;
constinit std::vector<WindowManager::Registered<WindowManager::WindowOpenAfterAction>>
    WindowManager::windowOpenAfterActions;
constinit Event<bool> WindowManager::covered;
constinit Event<> WindowManager::reportingBug;

AUTHORED(WindowManager, Component, bg, root, overlayRoot, optional(modal), optional(uiCameraBg),
         optional(Btn_ReportBug))

WindowManager* WindowManager::instance() {
    // The search runs only while nothing is cached. So the background is hidden once, when a
    // manager is found, and not by later calls, which may come while a picture is shown.
    if (_instance) return _instance;
    _instance = Scenes::find<WindowManager>();
    if (_instance && _instance->bg) _instance->bg->object()->setActive(false);
    return _instance;
}

void WindowManager::onCreate() {
    if (Btn_ReportBug) GUIHelper::AddButtonHandler(Btn_ReportBug, [] { reportingBug(); });
}

// --- Windows by their class ---

static bool isWindow(const ComponentType& type) {
    // A dynamic_cast needs an object, so a throwaway one is made. A type without make gives a null
    // pointer, whose cast is null too, and the answer is no.
    const auto sample = type.make ? type.make() : nullptr;
    return dynamic_cast<const WidgetWindow*>(sample.get());
}
static void tellUnknown(std::string_view window) {
    Logger::Error(format("No window is called {0}", window));
}

// None, with a line in the log, when its template is damaged, or another component has that name.
WidgetWindow* WindowManager::load(const Kind& kind, std::string_view name, WidgetWindow& parent) {
    if (!isWindow(kind.type)) {
        tellUnknown(name);
        return nullptr;
    }
    const std::string path = format("Ui/Windows/{0}", name);
    WidgetWindow* window = nullptr;
    // During a cut scene all windows are hidden. Below a hidden object the window would only be created after
    // it was shown, and forget what it shows.
    SceneObject* const place = parent.object();
    // The window is declared outside the lambda so that it stays null when making it fails, which
    // the next test relies on.
    FrameLoop::guarded(path.c_str(), [&] { window = kind.make(path, place->active() ? place : nullptr); });
    if (!window) return nullptr;
    // This also brings a window that was made without a parent, because place was hidden, to where
    // it belongs.
    window->object()->setParent(place, false);
    window->object()->name = name; // it is found by that
    parent.addChildWindow(window);
    return window;
}

WidgetWindow* WindowManager::get(const Kind& kind, bool load, std::string_view name) {
    WindowManager* manager = instance();
    if (!manager) return nullptr;
    WidgetWindow* window = manager->root->getWindow(kind.type, name);
    if (window || !load) return window;
    // The parameter load hides the function of that name, hence the qualified call. Without a name
    // the class gives the path: GiftWindow is loaded from "Ui/Windows/GiftWindow".
    window = WindowManager::load(kind, name.empty() ? kind.type.name : name, *manager->root);
    if (window) window->object()->setActive(false);
    return window;
}

WidgetWindow* WindowManager::getOverlay(const Kind& kind, bool load) {
    WindowManager* manager = instance();
    if (!manager || !manager->overlayRoot) return nullptr;
    WidgetWindow* window = manager->overlayRoot->getWindow(kind.type);
    // A mere question ends here, before the order of the overlays is touched.
    if (!load) return window;
    if (!window) {
        window = WindowManager::load(kind, kind.type.name, *manager->overlayRoot);
        if (window) window->object()->setActive(false);
    }
    if (window) window->object()->toLast(); // it will be shown, also over those that were made after it
    // Moved after the window: the other way round, the window would take the last place from the
    // button where both share a parent.
    if (manager->Btn_ReportBug) manager->Btn_ReportBug->object()->toLast();
    return window;
}

// Opens the window above all others, including those that were made later.
static void openOver(WidgetWindow& root, WidgetWindow& window, std::any param, std::any paramEx) {
    window.object()->toLast();
    root.openChildWindow(&window, std::move(param), std::move(paramEx));
}

WidgetWindow* WindowManager::open(const Kind& kind, bool clear, std::any param, std::any paramEx) {
    // The window is fetched before the checks are asked, so even a refused one is loaded and can
    // be returned.
    WidgetWindow* window = get(kind, true, {});
    if (!window) return nullptr;
    PelandroMgr::CK_OpenWindowCheck(kind.type.name);
    if (!mayOpen(kind.type)) {
        // A refused window may still be open from before. The background then becomes that of the
        // last listed window; with an empty list it stays as Close() left it.
        window->Close();
        const auto& listed = CloseBtn::windowList();
        if (!listed.empty() && instance()) instance()->setBg(listed.back()->bgSprite);
        return window;
    }
    // Cleared only after the checks have agreed, so a refusal leaves the other windows open.
    if (clear) CloseBtn::Clear();
    openOver(*instance()->root, *window, std::move(param), std::move(paramEx));
    // The loop runs over a copy, because an action may register or unregister others, which would
    // invalidate iterators into the list itself. An owner that is gone by its turn is skipped.
    for (const auto& action : std::vector(windowOpenAfterActions)) {
        if (action.owner) action.call();
    }
    return window;
}

WidgetWindow* WindowManager::openNamed(const Kind& kind, std::string_view name, bool clear, std::any param,
                                       std::any paramEx) {
    WindowManager* manager = instance();
    if (!manager) return nullptr;
    // The name is compared with the beginning of the object's name: asked for "Gift", this also
    // finds a "GiftBig" of the same class that is already there, and loads nothing.
    WidgetWindow* window = manager->root->getWindow(kind.type, name);
    if (!window) window = load(kind, name, *manager->root);
    if (!window) return nullptr;
    if (clear) CloseBtn::Clear();
    openOver(*manager->root, *window, std::move(param), std::move(paramEx));
    return window;
}

WidgetWindow* WindowManager::openSimple(const Kind& kind) {
    WindowManager* manager = instance();
    if (!manager) return nullptr;
    WidgetWindow* window = manager->root->getWindow(kind.type);
    // A window that exists comes back as it stands, even hidden.
    return window ? window : load(kind, kind.type.name, *manager->root);
}

// --- Windows by the name of their class ---

std::optional<WindowManager::Kind> WindowManager::kindOf(std::string_view window) {
    const ComponentType* const type = ComponentTypes::find(window);
    if (!type) {
        tellUnknown(window);
        return std::nullopt;
    }
    // Kind holds a plain function pointer, so this lambda can't capture the type. It takes
    // whatever WidgetWindow the template carries; load() has already refused types that are no
    // windows.
    return Kind{*type, [](std::string_view path, SceneObject* parent) {
                    SceneObject* const made = Templates::make(path, parent);
                    return made ? made->get<WidgetWindow>() : nullptr;
                }};
}
WidgetWindow* WindowManager::get(std::string_view window, bool loadIfNotExists) {
    const auto kind = kindOf(window);
    return kind ? get(*kind, loadIfNotExists, {}) : nullptr;
}
WidgetWindow* WindowManager::getOverlay(std::string_view window, bool loadIfNotExists) {
    const auto kind = kindOf(window);
    return kind ? getOverlay(*kind, loadIfNotExists) : nullptr;
}
WidgetWindow* WindowManager::open(std::string_view window, bool clearWindowStack, std::any param,
                                  std::any paramEx) {
    const auto kind = kindOf(window);
    return kind ? open(*kind, clearWindowStack, std::move(param), std::move(paramEx)) : nullptr;
}

// Windows that wait to be opened. They are kept here, so that a cut scene, which hides all windows, does not
// end that.
static std::vector<Running>& waiting() {
    static std::vector<Running> all;
    // Finished ones are dropped at each access, so the list does not keep growing.
    std::erase_if(all, [](const Running& each) { return !each; });
    return all;
}

void WindowManager::later(float delay, std::function<bool()> condition, std::function<void()> action) {
    WindowManager* manager = instance();
    if (!manager) return;
    Routine wait = manager->waitAndDo(delay, std::move(condition), std::move(action));
    waiting().push_back(manager->root->startForLife(std::move(wait)));
}

// The parameters are taken by value because a coroutine outlives the call: its frame keeps the
// copies, while references would dangle after the first wait. The condition is first looked at
// when the delay is over, so one that held only during the delay does not count.
Routine WindowManager::waitAndDo(float delay, std::function<bool()> condition, std::function<void()> action) {
    co_await seconds(delay);
    if (condition) co_await until(condition);
    action();
}

// --- All windows ---

// Limits, tickets and bosses of a day are others on the next one.
static void followDay() {
    // Starting from 0, the first frame on day 812 refreshes once and stores 812; further frames
    // compare equal and do nothing until day 813.
    static int32_t day = 0;
    const int32_t today = TimeUtil::getGameDay();
    if (std::exchange(day, today) != today) WindowManager::Invalidate();
}

void WindowManager::onLateFrame() {
    followDay();
    // Reading the flag also clears it, so one press acts in one frame only.
    if (!std::exchange(BackButtonHandler::IsBackButtonPressed, false)) return;
    if (!IMainUI::instance || !IMainUI::instance->OnBackButton()) closeTop();
}

void WindowManager::closeTop() {
    std::vector<PopupWindow*> popups = Scenes::all<PopupWindow>();
    // Sorted upward, the topmost popup is last: orders 5, 20 and one without a canvas, which
    // counts as 0, become 0, 5, 20. Equal orders keep the sequence in which they were found.
    std::ranges::stable_sort(popups, {}, [](const PopupWindow* each) {
        const Canvas* canvas = Canvas::of(*each->object());
        return canvas ? canvas->sortingOrder : 0;
    });
    if (popups.empty()) {
        CloseBtn::DoClick();
    } else if (popups.back()->Close()) {
        // A popup whose Close() gives false stays, and no window behind it is closed instead.
        popups.back()->Destroy();
    }
}

void WindowManager::close() {
    WindowManager* manager = instance();
    if (!manager) return;
    manager->root->closeChildAll();
    if (manager->overlayRoot) manager->overlayRoot->closeChildAll();
}

void WindowManager::Invalidate() {
    if (IMainUI::instance) IMainUI::instance->refreshPoints();
    if (WindowManager* manager = instance()) manager->root->Invalidate();
}
void WindowManager::InvalidateImmediate() {
    if (WindowManager* manager = instance()) manager->root->InvalidateImmediate();
}
void WindowManager::InvalidateAt(uint32_t usec) {
    if (WindowManager* manager = instance()) manager->root->InvalidateAt(usec);
}
void WindowManager::InvalidateAtTick(int64_t tick) {
    if (WindowManager* manager = instance()) manager->root->InvalidateAtTick(tick);
}

void WindowManager::DestroyWindowsOnClear() {
    WindowManager* manager = instance();
    if (!manager) return;
    // Stopping does not erase the entries, which would upset this loop; the next call of waiting()
    // drops them.
    for (Running each : waiting()) each.stop(); // as the result of the battle that is left
    if (manager->root) manager->root->DestroyOnClear();
    if (manager->overlayRoot) manager->overlayRoot->DestroyOnClear();
}

void WindowManager::Destroy() {
    // The cached manager is used, not instance(), which would search the scene for one just to
    // destroy it.
    if (_instance) _instance->object()->destroy();
    _instance = nullptr;
}

// --- Others that take part ---

template <class All, class Callback>
static void add(All& all, const Object* owner, Callback callback) {
    // A second callback of the same owner is ignored and the first one stays. To replace it,
    // unregister first.
    if (std::ranges::none_of(all, [=](const auto& each) { return each.owner == owner; })) {
        all.push_back({owner, std::move(callback)});
    }
}
template <class All>
static void remove(All& all, const Object* owner) {
    // Entries whose owner is gone are swept out along the way.
    std::erase_if(all, [=](const auto& each) { return !each.owner || each.owner == owner; });
}

void WindowManager::RegisterWindowCheck(Object* owner, CheckWindowAvailable check) {
    add(wndAvailableCheckers, owner, std::move(check));
}
void WindowManager::UnRegisterWindowCheck(const Object* owner) {
    remove(wndAvailableCheckers, owner);
}
void WindowManager::RegisterWindowOpenAction(Object* owner, WindowOpenAfterAction action) {
    add(windowOpenAfterActions, owner, std::move(action));
}
void WindowManager::UnRegisterWindowOpenAction(const Object* owner) {
    remove(windowOpenAfterActions, owner);
}

bool WindowManager::mayOpen(const ComponentType& window) {
    // One refusal is enough and ends the loop; without checks every window may open. The copy lets
    // a check change the list.
    for (const auto& check : std::vector(wndAvailableCheckers)) {
        if (check.owner && !check.call(window)) return false;
    }
    return true;
}

// --- Background ---

void WindowManager::setBg(Texture* picture) {
    // Listeners are told on each call, even when nothing changes for them, and before the picture
    // itself is exchanged.
    covered(picture != nullptr);
    if (uiCameraBg) uiCameraBg->object()->setActive(picture);
    if (bg) bg->Set(picture);
}

} // namespace game
