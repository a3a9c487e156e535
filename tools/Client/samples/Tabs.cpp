/*
 * Shows one of three letters, chosen by tabs that carry the senders' names. Each LetterTab holds
 * both what its tab reads and the letter behind it, so the callback needs no lookup: it gets the
 * chosen tab and shows its letter. The two switches have no handlers here.
 */
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/ui/tabs/ToggleSlide.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "tools/Client/Sample.h"

namespace game {

class LetterTab : public ITabDataOf<TabMenu> {
public:
    const std::string from, letter;

    // Inside the parentheses the names mean the parameters, which are moved into the members of
    // the same name.
    LetterTab(std::string from, std::string letter) : from(std::move(from)), letter(std::move(letter)) {}
    std::string getText() const override { return from; }
};

// A tab for each letter, and switches of each kind.
class LettersWindow : public WidgetWindow {
public:
    Ref<TabMenuGroupWidget> senders;
    Ref<Label> letter;
    Ref<ToggleSlide> reply;
    Ref<Toggle> keep;

    void onCreate() override {
        const std::vector letters{std::make_shared<LetterTab>("Anna", "Meet me at the old mill."),
                                  std::make_shared<LetterTab>("The smith", "Your sword is ready."),
                                  std::make_shared<LetterTab>("The guild", "We fight at nine.")};
        senders->init<LetterTab>(
            [this](const std::shared_ptr<LetterTab>& tab) { letter->setText(tab->letter); }, 0, letters);
    }
    COMPONENT
};
AUTHORED(LettersWindow, WidgetWindow, senders, letter, reply, keep)

static const Sample sample("Tabs and switches", [] { WindowManager::open<LettersWindow>(true); });

} // namespace game
