#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

#include "core/tools/FileDescriptor.h"
#include "core/tools/ProcessHelper.h"
#include "engine/assets/Texture.h"
#include "engine/ui/TextInput.h"

namespace game {

class WebView;

// Where a player sees a page and uses it: keys, pointer and wheel go to the page as to a text field. The
// program WebPage, of which each surface has one for itself, loads and draws the page
// (tools/WebPage/WebPage.cpp has what they tell each other). So pages neither reach the game nor end it.
class PageSurface : public TextInput, public IPointerUp, public IPointerWheel {
public:
    static std::filesystem::path program();
    static std::filesystem::path folder(); // what pages keep between two starts

    // Puts a surface over all of the view, and starts its program. None, and a log line, when that does not
    // start.
    static PageSurface* on(WebView& view);
    static PageSurface* of(const WebView& view); // none when it has no surface

    void tell(std::string_view command, std::string_view text = {});

    void onFrame() override;
    void onDestroy() override;
    void onKeys() override;
    void onPointerDown(PointerEvent& event) override;
    void onDrag(PointerEvent& event) override;
    float dragDistance() const override { return 16 * object()->scale().x; } // a finger that taps trembles
    void onPointerUp(PointerEvent& event) override;
    void onWheel(PointerEvent& event, float notches) override;
    void bare() override {}
    COMPONENT

private:
    struct Told;

    void startProgram();
    void fit();
    void point(std::string_view command, Vector2 screenPoint, std::string_view more = {});
    void hear(std::string_view line);
    void takePicture(int32_t width, int32_t height);

    Ref<WebView> view_;
    std::unique_ptr<ProcessHelper::Process> program_;
    std::shared_ptr<Told> told_; // by the program, on another thread
    FileDescriptor file_;        // of the picture
    Texture picture_;
    std::string size_;
    Vector2 pointer_;
    float heldFor_ = 0; // the key that repeats
};

} // namespace game
