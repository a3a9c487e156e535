/*
 * Lists the sounds of the game's table, each with a button that plays it. The window hands the
 * grid pointers to the table's entries, a row keeps its pointer from Set, and play chooses the
 * player by the sound's category.
 */
#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/app/sound/Soundtrack.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WindowManager.h"
#include "data/framework/Data.h"
#include "data/presentation/SoundTable.h"
#include "engine/templates/Authored.h"
#include "tools/Client/Sample.h"

namespace game {

class SoundRow : public Component, public IView<const SoundData*> {
public:
    Ref<Label> name;
    Ref<Button> Btn_Play;

    void Set(const SoundData* const& sound, bool) override {
        // Works on a copy: "door_open" shows as "door open", while play still needs the true id.
        std::string words = sound->id;
        std::ranges::replace(words, '_', ' ');
        name->setText(words);
        sound_ = sound;
    }
    void onCreate() override {
        GUIHelper::AddButtonHandler(
            Btn_Play, [this] { play(); }, "");
    }
    COMPONENT

private:
    void play() const {
        // Music goes to Soundtrack with its path in a list of one; all else goes to SoundPlayer by
        // its id.
        if (sound_->category == SoundCategory::Bgm) {
            Soundtrack::PlaySoundTrack(sound_->id, std::vector{sound_->path}, false);
        } else {
            SoundPlayer::PlaySfx(sound_->id);
        }
    }

    // Null until Set, which has to come before play. The row does not own it.
    const SoundData* sound_ = nullptr;
};
AUTHORED(SoundRow, Component, name, Btn_Play)

// All that the game's tables let hear.
class SoundsWindow : public WidgetWindow {
public:
    Ref<SmartGrid> grid;

    void DoInvalidate() override {
        const auto sounds = Data::SoundTable()->GetAll();
        grid->SetData<SoundRow>(std::vector<const SoundData*>(sounds.begin(), sounds.end()));
    }
    COMPONENT
};
AUTHORED(SoundsWindow, WidgetWindow, grid)

static const Sample sample("Sounds", [] { WindowManager::open<SoundsWindow>(true); });

} // namespace game
