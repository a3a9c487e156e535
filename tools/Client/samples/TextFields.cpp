/*
 * Puts a letter together from two input fields and shows it anew when either changes.
 */
#include "client/ui/windows/WindowManager.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "tools/Client/Sample.h"

namespace game {

// What is written shows below, with its tags.
class WriteWindow : public WidgetWindow {
public:
    Ref<TextInput> name, text;
    Ref<Label> letter;

    void onCreate() override {
        name->setText("Anna");
        text->setText("Meet me at the <color=#FFD040>old mill</color>!");
        // Both fields get the same handler, which ignores the text it is given and reads both
        // again.
        for (TextInput* each : {name.get(), text.get()}) {
            listen(each->changed, [this](const std::string&) { show(); });
        }
        // The texts above were set before anybody listened, so the first letter is shown by hand.
        show();
    }
    void show() { letter->setText("Dear " + name->text() + ", " + text->text()); }
    COMPONENT
};
AUTHORED(WriteWindow, WidgetWindow, name, text, letter)

static const Sample sample("Text fields", [] { WindowManager::open<WriteWindow>(true); });

} // namespace game
