#include <fcntl.h>
#include <unistd.h>
#include <webkit2/webkit2.h>

#include <cmath>
#include <cstdlib>
#include <iostream>
#include <memory>
#include <sstream>
#include <string>
#include <thread>
#include <vector>

// WebPage FILE FOLDER: a web page without a window of its own. The game starts it, and shows it
// (engine/screen/pages/). Its pictures go into the file, as engine/assets/Picture.h has them; cookies are
// kept in the folder. It ends with its input, whose lines are commands. Texts in them are escaped as in
// addresses, places are pixels from the upper left corner:
//
//     size WIDTH HEIGHT ZOOM              agent TEXT        load ADDRESS      script TEXT
//     move X Y, press X Y, release X Y    wheel X Y DOWN    type TEXT         key NAME [control] [shift]
//     seen: the file may have the next picture              forget: all cookies, and what else pages keep
//
// and whose output tells
//
//     picture WIDTH HEIGHT      started ADDRESS        finished STATUS ADDRESS      failed STATUS ADDRESS
//     message ADDRESS           outside ADDRESS, for the player's browser           closing
namespace {

template <class T>
using Owned = std::unique_ptr<T, void (*)(T*)>;

constexpr const char* messageScheme = "game:";

int output = -1;

void tell(const std::string& line) {
    const std::string text = line + '\n';
    if (write(output, text.data(), text.size()) < 0) std::_Exit(1); // the game has gone
}

// What is shown as one picture has no room for lists that open above the page: they unfold within it.
constexpr const char* unfoldLists = R"(addEventListener('mousedown', event => {
    const list = event.target.closest && event.target.closest('select');
    if (!list || list.multiple || list.size > 1) return;
    event.preventDefault();
    list.size = Math.max(2, Math.min(list.length, 8));
    list.focus();
    const fold = () => { list.size = 0; };
    list.addEventListener('change', fold, {once: true});
    list.addEventListener('blur', fold, {once: true});
}, true);)";

// What pages run sees no files of the player's. Some containers do not allow that.
bool hasSandbox() {
    int status = 1;
    return g_spawn_command_line_sync("bwrap --unshare-user --ro-bind / / true", nullptr, nullptr, &status,
                                     nullptr) &&
           status == 0;
}

class Page {
public:
    Page(const char* file, const std::string& folder);
    void obey(const std::string& line);
    void end();

private:
    void makeView(const std::string& folder);
    void listen();
    void openWindow();

    // --- What the player does ---
    GdkEvent* event(GdkEventType type) const;
    void send(GdkEvent* event, GdkDevice* device) const;
    void point(GdkEventType type, double x, double y, double down = 0);
    void press(guint key, guint state) const;

    // --- What the page does ---
    void onLoad(WebKitLoadEvent event);
    void onFailed(const char* address, const GError& error);
    bool refuses(WebKitPolicyDecision* decision, WebKitPolicyDecisionType type);
    void leaveUnlessLoaded() const;
    void show();
    void forget();

    const int file_;
    WebKitWebsiteDataManager* data_ = nullptr;
    GtkWidget* window_ = nullptr;
    WebKitWebView* view_ = nullptr;
    bool hasLoaded_ = false, hasFailed_ = false; // a page, the one that is loading
    bool hasChanged_ = false, isSeen_ = true;    // what is drawn
    bool holds_ = false;                         // the mouse's button
    int forgetting_ = 0;
    bool ends_ = false;
};

Page::Page(const char* file, const std::string& folder) : file_(open(file, O_RDWR | O_CLOEXEC)) {
    makeView(folder);
    listen();
    openWindow();
    g_timeout_add(
        15,
        +[](void* page) -> gboolean {
            static_cast<Page*>(page)->show();
            return TRUE;
        },
        this);
}

// What pages keep lies in the folder.
void Page::makeView(const std::string& folder) {
    data_ = webkit_website_data_manager_new("base-data-directory", folder.c_str(), "base-cache-directory",
                                            folder.c_str(), nullptr);
    webkit_cookie_manager_set_persistent_storage(webkit_website_data_manager_get_cookie_manager(data_),
                                                 (folder + "/cookies").c_str(),
                                                 WEBKIT_COOKIE_PERSISTENT_STORAGE_SQLITE);
    auto* const context =
        WEBKIT_WEB_CONTEXT(g_object_new(WEBKIT_TYPE_WEB_CONTEXT, "website-data-manager", data_, nullptr));
    webkit_web_context_set_cache_model(context, WEBKIT_CACHE_MODEL_DOCUMENT_VIEWER); // none
    webkit_web_context_set_sandbox_enabled(context, hasSandbox());
    g_signal_connect(
        context, "download-started",
        G_CALLBACK(+[](WebKitWebContext*, WebKitDownload* download) { webkit_download_cancel(download); }),
        nullptr);
    auto* const settings = webkit_settings_new();
    webkit_settings_set_hardware_acceleration_policy(settings, WEBKIT_HARDWARE_ACCELERATION_POLICY_NEVER);
    view_ = WEBKIT_WEB_VIEW(
        g_object_new(WEBKIT_TYPE_WEB_VIEW, "web-context", context, "settings", settings, nullptr));
    webkit_user_content_manager_add_script(
        webkit_web_view_get_user_content_manager(view_),
        webkit_user_script_new(unfoldLists, WEBKIT_USER_CONTENT_INJECT_ALL_FRAMES,
                               WEBKIT_USER_SCRIPT_INJECT_AT_DOCUMENT_START, nullptr, nullptr));
}

void Page::listen() {
    const auto on = [this](const char* signal, GCallback call) {
        g_signal_connect(view_, signal, call, this);
    };
    on("draw", G_CALLBACK(+[](GtkWidget*, cairo_t*, Page* page) {
           page->hasChanged_ = true;
           return FALSE;
       }));
    on("load-changed",
       G_CALLBACK(+[](WebKitWebView*, WebKitLoadEvent event, Page* page) { page->onLoad(event); }));
    on("load-failed",
       G_CALLBACK(+[](WebKitWebView*, WebKitLoadEvent, const char* address, GError* error, Page* page) {
           page->onFailed(address, *error);
           return TRUE;
       }));
    on("decide-policy", G_CALLBACK(+[](WebKitWebView*, WebKitPolicyDecision* decision,
                                       WebKitPolicyDecisionType type, Page* page) -> gboolean {
           if (!page->refuses(decision, type)) return FALSE;
           webkit_policy_decision_ignore(decision);
           return TRUE;
       }));
    on("web-process-terminated", G_CALLBACK(+[] { std::_Exit(1); }));
    on("close", G_CALLBACK(+[] { tell("closing"); }));
    // They would open windows of their own.
    for (const char* question : {"context-menu", "script-dialog", "run-file-chooser", "run-color-chooser",
                                 "authenticate", "print", "enter-fullscreen", "show-option-menu"}) {
        g_signal_connect(view_, question, G_CALLBACK(gtk_true), nullptr);
    }
}

// Opens a window that nobody sees, because only one that is there is drawn.
void Page::openWindow() {
    window_ = gtk_window_new(GTK_WINDOW_POPUP);
    gtk_window_move(GTK_WINDOW(window_), -20000, -20000);
    gtk_container_add(GTK_CONTAINER(window_), GTK_WIDGET(view_));
    gtk_widget_show_all(window_);
    gtk_widget_grab_focus(GTK_WIDGET(view_));
    GdkEvent* const focus = event(GDK_FOCUS_CHANGE);
    focus->focus_change.in = TRUE;
    gtk_widget_event(window_, focus);
    gdk_event_free(focus);
}

// --- What the player does ---

void Page::obey(const std::string& line) {
    std::istringstream words(line);
    std::string command, text;
    words >> command;
    const auto readText = [&] {
        words >> text;
        const Owned<char> plain(g_uri_unescape_string(text.c_str(), nullptr),
                                [](char* each) { g_free(each); });
        return std::string(plain ? plain.get() : "");
    };
    double x = 0, y = 0, more = 0;
    if (command == "size") {
        words >> x >> y >> more;
        gtk_window_resize(GTK_WINDOW(window_), static_cast<int>(x), static_cast<int>(y));
        webkit_web_view_set_zoom_level(view_, more);
    } else if (command == "agent") {
        webkit_settings_set_user_agent(webkit_web_view_get_settings(view_), readText().c_str());
    } else if (command == "load") {
        webkit_web_view_load_uri(view_, readText().c_str());
    } else if (command == "script") {
        webkit_web_view_evaluate_javascript(view_, readText().c_str(), -1, nullptr, nullptr, nullptr, nullptr,
                                            nullptr);
    } else if (command == "move" || command == "press" || command == "release" || command == "wheel") {
        words >> x >> y >> more;
        point(command == "move"    ? GDK_MOTION_NOTIFY
              : command == "press" ? GDK_BUTTON_PRESS
              : command == "wheel" ? GDK_SCROLL
                                   : GDK_BUTTON_RELEASE,
              x, y, more);
    } else if (command == "type") {
        const std::string typed = readText();
        for (const char* at = typed.c_str(); *at; at = g_utf8_next_char(at)) {
            press(gdk_unicode_to_keyval(g_utf8_get_char(at)), 0);
        }
    } else if (command == "key") {
        words >> text;
        guint state = 0;
        for (std::string held; words >> held;) state |= held == "control" ? GDK_CONTROL_MASK : GDK_SHIFT_MASK;
        press(gdk_keyval_from_name(text.c_str()), state);
    } else if (command == "seen") {
        isSeen_ = true;
    } else if (command == "forget") {
        forget();
    }
}

GdkEvent* Page::event(GdkEventType type) const {
    GdkEvent* const event = gdk_event_new(type);
    event->any.window = GDK_WINDOW(g_object_ref(gtk_widget_get_window(GTK_WIDGET(view_))));
    return event;
}

void Page::send(GdkEvent* event, GdkDevice* device) const {
    gdk_event_set_device(event, device);
    gtk_widget_event(GTK_WIDGET(view_), event);
    gdk_event_free(event);
}

static GdkSeat* seat() {
    return gdk_display_get_default_seat(gdk_display_get_default());
}
static guint32 now() {
    return static_cast<guint32>(g_get_monotonic_time() / 1000);
}

void Page::point(GdkEventType type, double x, double y, double down) {
    GdkEvent* const made = event(type);
    const guint held = holds_ ? GDK_BUTTON1_MASK : 0; // before the event
    if (type == GDK_MOTION_NOTIFY) {
        GdkEventMotion& motion = made->motion;
        motion.time = now();
        motion.x = motion.x_root = x;
        motion.y = motion.y_root = y;
        motion.state = held;
    } else if (type == GDK_SCROLL) {
        GdkEventScroll& scroll = made->scroll;
        scroll.time = now();
        scroll.x = scroll.x_root = x;
        scroll.y = scroll.y_root = y;
        scroll.direction = GDK_SCROLL_SMOOTH;
        scroll.delta_y = down;
    } else {
        GdkEventButton& button = made->button;
        button.time = now();
        button.x = button.x_root = x;
        button.y = button.y_root = y;
        button.button = 1;
        button.state = held;
        holds_ = type == GDK_BUTTON_PRESS;
    }
    send(made, gdk_seat_get_pointer(seat()));
}

void Page::press(guint key, guint state) const {
    GdkKeymapKey* places = nullptr;
    int count = 0;
    gdk_keymap_get_entries_for_keyval(gdk_keymap_get_for_display(gdk_display_get_default()), key, &places,
                                      &count);
    for (const GdkEventType type : {GDK_KEY_PRESS, GDK_KEY_RELEASE}) {
        GdkEvent* const made = event(type);
        made->key.time = now();
        made->key.keyval = key;
        made->key.state = state;
        if (count > 0) made->key.hardware_keycode = static_cast<guint16>(places[0].keycode);
        send(made, gdk_seat_get_keyboard(seat()));
    }
    g_free(places);
}

// --- What the page does ---

static std::string addressOf(const char* address) {
    return address ? address : "";
}

void Page::onLoad(WebKitLoadEvent event) {
    const std::string address = addressOf(webkit_web_view_get_uri(view_));
    if (event == WEBKIT_LOAD_STARTED) {
        hasFailed_ = false;
        tell("started " + address);
    } else if (event == WEBKIT_LOAD_COMMITTED) {
        hasLoaded_ = true;
    } else if (event == WEBKIT_LOAD_FINISHED && !hasFailed_) {
        WebKitWebResource* const page = webkit_web_view_get_main_resource(view_);
        WebKitURIResponse* const response = page ? webkit_web_resource_get_response(page) : nullptr;
        const guint status = response ? webkit_uri_response_get_status_code(response) : 0;
        tell("finished " + std::to_string(status) + " " + address);
    }
}

// Another page that begins before this one has come ends it, too, and so does what is refused: none is a
// failure.
void Page::onFailed(const char* address, const GError& error) {
    hasFailed_ = true;
    if (g_error_matches(&error, WEBKIT_NETWORK_ERROR, WEBKIT_NETWORK_ERROR_CANCELLED) ||
        g_error_matches(&error, WEBKIT_POLICY_ERROR,
                        WEBKIT_POLICY_ERROR_FRAME_LOAD_INTERRUPTED_BY_POLICY_CHANGE)) {
        return;
    }
    tell("failed 0 " + addressOf(address));
}

bool Page::refuses(WebKitPolicyDecision* decision, WebKitPolicyDecisionType type) {
    if (type == WEBKIT_POLICY_DECISION_TYPE_RESPONSE) {
        auto* const response = WEBKIT_RESPONSE_POLICY_DECISION(decision);
        if (webkit_response_policy_decision_is_mime_type_supported(response)) return false;
        if (webkit_response_policy_decision_is_main_frame_main_resource(response)) leaveUnlessLoaded();
        return true; // a download
    }
    WebKitNavigationAction* const action =
        webkit_navigation_policy_decision_get_navigation_action(WEBKIT_NAVIGATION_POLICY_DECISION(decision));
    const std::string address =
        addressOf(webkit_uri_request_get_uri(webkit_navigation_action_get_request(action)));
    if (address.starts_with(messageScheme)) {
        tell("message " + address);
        return true;
    }
    const bool isPage =
        address.starts_with("http:") || address.starts_with("https:") || address.starts_with("about:");
    if (isPage && type == WEBKIT_POLICY_DECISION_TYPE_NAVIGATION_ACTION) return false;
    leaveUnlessLoaded();
    if (webkit_navigation_action_is_user_gesture(action)) tell("outside " + address);
    return true;
}

// What the game wants to be shown is no page: the player's browser may know what to do with it.
void Page::leaveUnlessLoaded() const {
    if (!hasLoaded_) std::_Exit(1);
}

void Page::show() {
    if (!hasChanged_ || !isSeen_ || !hasLoaded_) return;
    const int width = gtk_widget_get_allocated_width(GTK_WIDGET(view_));
    const int height = gtk_widget_get_allocated_height(GTK_WIDGET(view_));
    const Owned<cairo_surface_t> surface(cairo_image_surface_create(CAIRO_FORMAT_RGB24, width, height),
                                         cairo_surface_destroy);
    const Owned<cairo_t> brush(cairo_create(surface.get()), cairo_destroy);
    gtk_widget_draw(GTK_WIDGET(view_), brush.get());
    cairo_surface_flush(surface.get());
    hasChanged_ = false;

    const unsigned char* const from = cairo_image_surface_get_data(surface.get());
    const int line = cairo_image_surface_get_stride(surface.get());
    std::vector<unsigned char> pixels;
    pixels.reserve(static_cast<std::size_t>(width) * height * 4);
    for (int y = height - 1; y >= 0; --y) {
        const auto* row = reinterpret_cast<const guint32*>(from + static_cast<std::ptrdiff_t>(y) * line);
        for (int x = 0; x < width; ++x) {
            const guint32 color = row[x];
            const auto part = [color](int at) { return static_cast<unsigned char>(color >> at); };
            pixels.insert(pixels.end(), {part(16), part(8), part(0), 255});
        }
    }
    if (pwrite(file_, pixels.data(), pixels.size(), 0) != static_cast<ssize_t>(pixels.size())) std::_Exit(1);
    isSeen_ = false;
    tell("picture " + std::to_string(width) + " " + std::to_string(height));
}

void Page::forget() {
    ++forgetting_;
    webkit_website_data_manager_clear(
        data_, WEBKIT_WEBSITE_DATA_ALL, 0, nullptr,
        [](GObject*, GAsyncResult*, void* page) {
            auto* const self = static_cast<Page*>(page);
            --self->forgetting_;
            if (self->ends_) self->end();
        },
        this);
}

void Page::end() {
    ends_ = true;
    if (forgetting_ == 0) gtk_main_quit();
}

} // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "The game starts this program\n";
        return 1;
    }
    output = fcntl(STDOUT_FILENO, F_DUPFD_CLOEXEC, 3);
    setenv("GTK_IM_MODULE", "gtk-im-context-simple", 1); // the game has the player's input method
    setenv("GDK_SCALE", "1", 1);
    setenv("NO_AT_BRIDGE", "1", 1);
    gdk_set_allowed_backends("x11");
    if (!gtk_init_check(nullptr, nullptr)) {
        std::cerr << "No display for web pages\n";
        return 1;
    }
    // What this program starts must not hold the output open, and complains of desktops that lack something.
    const int nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
    dup2(nowhere, STDOUT_FILENO);
    dup2(nowhere, STDERR_FILENO);

    static Page page(arguments[1], arguments[2]);
    std::thread([] {
        // In the loop below, also when it has not begun yet: g_main_context_invoke would call from here then.
        const auto invoke = [](GSourceFunc call, void* data) {
            g_idle_add_full(G_PRIORITY_DEFAULT, call, data, nullptr);
        };
        for (std::string line; std::getline(std::cin, line);) {
            invoke(
                [](void* command) -> gboolean {
                    page.obey(*std::unique_ptr<std::string>(static_cast<std::string*>(command)));
                    return FALSE;
                },
                new std::string(line));
        }
        alarm(3); // at the latest
        invoke(
            [](void*) -> gboolean {
                page.end();
                return FALSE;
            },
            nullptr);
    }).detach();
    gtk_main();
    std::_Exit(0);
}
