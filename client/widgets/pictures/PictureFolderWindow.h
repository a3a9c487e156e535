#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "engine/device/PhotoKits.h"

namespace game {

// The player's pictures, of which he chooses one: for devices without a gallery of their own.
class PictureFolderWindow : public ModalWindow {
public:
    Ref<Button> Btn_Close;
    Ref<Label> tmp_folder; // where they are
    Ref<SmartGrid> grid;

    // Lets the player choose a picture in the device's gallery, or else in this window.
    static Task<PickedFile> pick();

    void onCreate() override;
    void onDisable() override; // without a choice he has given up
    COMPONENT

private:
    void ask(const Answer<PickedFile>& answer);
    Routine showPictures();

    Answer<PickedFile> answer_;
    std::vector<std::unique_ptr<Texture>> shown_; // small
};

class PictureFolderItem : public Component {
public:
    Ref<Image> picture;
    COMPONENT
};

} // namespace game
