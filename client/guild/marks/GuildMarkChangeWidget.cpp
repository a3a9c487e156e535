/*
 * Lets the player pick a guild mark from a grid or a picture from camera or album, shows the price
 * of that choice, and sends the change once he confirms. photoBuf_ decides which of the two is
 * chosen: while it holds bytes the picture counts, otherwise selectedMark_ does. Each new choice
 * calls Invalidate, and DoInvalidate derives preview, price and Confirm from those fields. A mark
 * goes straight from OnConfirm to send, while a picture passes through upload first, which gets
 * the id that send needs.
 */
#include "client/guild/marks/GuildMarkChangeWidget.h"

#include "client/ui/messages/PriceLabel.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "client/widgets/pictures/PhotoPicker.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "data/parameters/GameParameters.h"
#include "engine/device/PhotoKits.h"
#include "messages/guild/GuildManagement.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

AUTHORED(GuildMarkChangeWidget, ModalWindow, rows<GuildMarkWidget>(guildMarkGrid), customMark, Btn_Camera,
         Btn_SelectPicture, price, Btn_Close, Btn_Confirm)

void GuildMarkChangeWidget::onCreate() {
    EngineHelper::setActive(Btn_Camera, PhotoCamera::get().isThere());
    onClick(Btn_Camera, [this] { startForLife(choose(PhotoPicker::fromCamera())); });
    onClick(Btn_SelectPicture, [this] { startForLife(choose(PhotoPicker::fromAlbum())); });
    onClick(Btn_Confirm, [this] { OnConfirm(); });
    onClick(Btn_Close, [this] { Close(); });
}

void GuildMarkChangeWidget::Show(bool show) {
    if (show) {
        // The fields are reset before the base class shows the window, so a picture left from last
        // time is not offered again. Without a guild state both marks are 0.
        const auto guild = Session::instance()->guildJoinState;
        initMark_ = selectedMark_ = guild ? guild->mark : 0;
        photoBuf_.clear();
    }
    ModalWindow::Show(show);
    if (show) guildMarkGrid->setPos(0);
}

// With initMark_ 7, choosing 9 gives true and going back to 7 gives false. A picture always counts
// as a change, since it has no id yet to compare.
bool GuildMarkChangeWidget::HasChanged() const {
    return isCustom() || selectedMark_ != initMark_;
}

void GuildMarkChangeWidget::DoInvalidate() {
    const uint64_t guildId = Session::instance()->guildId();
    // While a picture is chosen the grid gets 0 and not the mark chosen earlier. Choosing a mark
    // empties photoBuf_, which turns isCustom() false and brings back the price of a mark.
    GuildMarkWidget::showAll(*guildMarkGrid, guildId, isCustom() ? 0 : selectedMark_, [this](uint64_t mark) {
        selectedMark_ = mark;
        photoBuf_.clear();
        Invalidate();
    });
    isCustom() ? customMark->SetTex(tex_.get()) : customMark->Set(guildId, selectedMark_);
    const auto& rules = Data::LoadedTable<GameParameters>().guildParameters;
    const PriceInfo& cost = isCustom() ? rules.changeCustomMarkPrice : rules.changeMarkPrice;
    price->Set(cost, 1);
    offer(Btn_Confirm, true, ButtonHandler::Checker(HasChanged() && !isBusy_),
          ButtonHandler::Checker(cost.type, cost.point,
                                 [type = cost.type] { return ButtonHandler::OnGoToShop(type); }));
}

// --- A picture of the player's ---

Routine GuildMarkChangeWidget::choose(Task<File> choice) {
    OnImagePicked(co_await std::move(choice));
}
void GuildMarkChangeWidget::OnImagePicked(File file) {
    // An empty file means that no picture came, and the choice so far stays. While an upload runs
    // a newly picked picture is dropped.
    if (file.empty() || isBusy_) return;
    // The texture must be read before the move, which takes the bytes out of file.
    tex_ = std::make_unique<Texture>(Picture::read(file));
    photoBuf_ = std::move(file);
    Invalidate();
}

Routine GuildMarkChangeWidget::upload() {
    // isBusy_ takes Confirm away until the upload has ended, and Invalidate is needed both times
    // for the button to follow.
    isBusy_ = true;
    Invalidate();
    const uint64_t uid = co_await PhotoPicker::send(photoBuf_, BuildSetting::currentSetting().buildStage);
    isBusy_ = false;
    Invalidate();
    // An id of 0 stands for a failed upload: nothing is sent, and the picture stays chosen so that
    // he can confirm again.
    uid != 0 ? send(uid) : Toast::ShowMsg(Toast::Key("guild.markuploadfail"));
}

// --- The change ---

void GuildMarkChangeWidget::OnConfirm() {
    if (mustWait<NetMsg::GuildChangeMark>()) return; // a picture would be sent anew, and paid for again
    const auto answered = [self = Ref(this), asked = tex_.get()](MessageWindowResultType answer) {
        // The answer may come when the window is already gone, hence the test of self before
        // anything else.
        if (!self || answer != MessageWindowResultType::Yes) return;
        if (self->tex_.get() != asked) return; // a picture has come meanwhile, and has its own price
        if (!self->isCustom()) return self->send(self->selectedMark_);
        self->startForLife(self->upload());
    };
    MessageWindow::ShowYesNo(isCustom() ? "guild.uploadcustom.confirm" : "guild.changemark.confirm",
                             answered);
}

void GuildMarkChangeWidget::send(uint64_t mark) {
    NetMsg::GuildChangeMark request;
    request.idx = mark;
    const auto answered = [this](const NetMsg::GuildChangeMark::Result&) { Close(); };
    // After other errors the window stays open and keeps the choice.
    ask(this, request, answered, [this](const ReqError& error) {
        if (error.errType == ReqError::Type::TimeOut) Close(); // it may be there, and he would pay once more
    });
}

} // namespace game
