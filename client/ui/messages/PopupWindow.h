#pragma once

#include <string>

#include "client/app/helpers/LoadUI.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/ui/windows/Attention.h"
#include "client/ui/windows/WidgetWindow.h"

namespace game {

// A window over everything else, with a canvas of its own. There is at most one of each class: it is made to
// be shown, and goes with its answer. A new one takes its place without an answer.
class PopupWindow : public WidgetWindow {
public:
    void bare() override;
    COMPONENT

protected:
    // None when it cannot be loaded.
    template <class T>
    static T* open(const std::string& resrcPath, Ref<T>& wnd) {
        dismiss(wnd);
        wnd = LoadUI<T>(resrcPath);
        if (!wnd) return nullptr;
        wnd->object()->toLast();
        Attention::comesUp(*wnd->object());
        SoundPlayer::PlaySfx("message_box");
        return wnd;
    }
    template <class T>
    static void dismiss(Ref<T>& wnd) {
        const Ref<T> old = std::exchange(wnd, nullptr);
        if (old) old->Close();
        if (old) old->Destroy();
    }
};

} // namespace game
