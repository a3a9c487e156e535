#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "engine/loop/Task.h"

namespace game {

class GuildMarkWidget;
class PriceLabel;

// Gives the player's guild another mark: one of the game's own, or a picture of his.
class GuildMarkChangeWidget : public ModalWindow {
public:
    Ref<SmartGrid> guildMarkGrid;    // of GuildMarkWidget
    Ref<GuildMarkWidget> customMark; // the chosen picture; before that the guild's mark
    Ref<Button> Btn_Camera;          // only where there is one
    Ref<Button> Btn_SelectPicture;
    Ref<PriceLabel> price;
    Ref<Button> Btn_Confirm, Btn_Close;

    bool HasChanged() const;

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    using File = std::vector<uint8_t>;

    bool isCustom() const { return !photoBuf_.empty(); }
    Routine choose(Task<File> choice);
    void OnImagePicked(File file);
    void OnConfirm();
    Routine upload();
    void send(uint64_t mark);

    uint64_t initMark_ = 0, selectedMark_ = 0;
    File photoBuf_; // of the chosen picture; empty while a mark of the game is chosen
    std::unique_ptr<Texture> tex_;
    bool isBusy_ = false; // it is on its way
};

} // namespace game
