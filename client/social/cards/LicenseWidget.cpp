/*
 * Draws a profile card and lets its player register it or change the photo. Drawing reads
 * avatarInfo_ and license_, which Set replaces together, while a photo change renews only the
 * avatar, from the session. A change runs from openChangePhoto through the price question to the
 * photo panel, whose callback ends in setPhoto. Each step that waits for an answer goes through a
 * callback, and those that may outlive the card hold a Ref to it and test that first.
 */
#include "client/social/cards/LicenseWidget.h"

#include "client/assets/text/WithComma.h"
#include "client/social/cards/RegisterLicense_Photo.h"
#include "client/texts/StoreDescTool.h"
#include "client/texts/SystemDescTool.h"
#include "client/ui/messages/PriceLabel.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/UnderWay.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "core/text/Nationality.h"
#include "core/text/TextUtil.h"
#include "data/parameters/GameParameters.h"
#include "messages/character/Photos.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

AUTHORED(LicenseWidget, WidgetBase, notregistered,
         within(registered, avatar, tmp_uniqueId, tmp_age, tmp_area,
                rows<RegisterLicense_PrefsItem>(prefGrid)),
         optional(tmp_charm), optional(tmp_matching), optional(btn_CreateLicense), optional(btn_ChangePhoto),
         optional(changePhotoPrice), optional(registPhoto))

constexpr const char* unknown = "-";

static const StorePriceInfo& priceOfPhoto() {
    return Data::LoadedTable<GameParameters>().licenseChangeCost;
}

// Looks at the session's own avatar and not at the one on show, so the price depends on what the
// player has at this moment.
static bool hasPhoto() {
    const auto own = Session::instance()->getAvatarGuild();
    return own && own->photoUid != 0;
}

void LicenseWidget::onCreate() {
    onClick(btn_CreateLicense, [this] { OnCreateLicense(); });
    onClick(btn_ChangePhoto, [this] { openChangePhoto(); });
}
void LicenseWidget::onDisable() {
    EngineHelper::setActive(registPhoto, false);
}

// --- What it tells ---

void LicenseWidget::Set(std::shared_ptr<AvatarGuildSchema> avatar,
                        std::shared_ptr<const LicenseInfo> license) {
    avatarInfo_ = std::move(avatar);
    license_ = std::move(license);
    // The qualified name skips virtual dispatch: the card is drawn at once, by this class's
    // version.
    LicenseWidget::DoInvalidate();
}

static std::string areaOf(const LicenseInfo& card) {
    // The dash stands for the whole area if either half is missing, since the address key is
    // looked up under the name of its nation.
    if (card.nation < 1 || card.address.empty()) return unknown;
    return SystemDescTool::GetAddress(toLower(toText(Nationality{card.nation})), *card.address);
}

void LicenseWidget::DoInvalidate() {
    EngineHelper::setActive(notregistered, !license_);
    // Past this line license_ is not null; without a card only the other object is shown and the
    // old texts stay untouched.
    if (!EngineHelper::setActive(registered, license_ != nullptr)) return;
    const LicenseInfo& card = *license_;
    EngineHelper::setActive(btn_CreateLicense,
                            card.license.empty() && ContentLocks::isOpen(ContentType::CreateLicense));
    avatar->SetAvatarInfo(avatarInfo_);
    tmp_uniqueId->setText(card.license.get());
    tmp_age->setText(RegisterLicense_Age::buildString(card.age));
    tmp_area->setText(areaOf(card));
    GUIHelper::setText(tmp_charm, unknown);
    GUIHelper::setText(tmp_matching, unknown);
    const std::vector<uint8_t> all = *card.prefs;
    // Only the first getPrefsCount() entries become rows, so that count must not exceed the size
    // of prefs.
    const std::vector<uint8_t> prefs(all.begin(), all.begin() + card.getPrefsCount());
    prefGrid->SetData<RegisterLicense_PrefsItem>(prefs, [](uint8_t id, RegisterLicense_PrefsItem& row) {
        row.Set(id);
        // The same row type serves as a choice in the registration; here a tap must do nothing.
        row.callback = {};
    });
    if (EngineHelper::setActive(changePhotoPrice, hasPhoto())) changePhotoPrice->Set(priceOfPhoto(), 1);
}

// Opens the registration. The window around this card is opened again when that closes.
void LicenseWidget::OnCreateLicense() {
    const auto* const owner = getParent<WidgetWindow>();
    // Stays empty outside a window, and then nothing is opened again. It is a view held until the
    // registration closes, so the type's name must live that long.
    const std::string_view back = owner ? std::string_view(owner->type().name) : "";
    WidgetWindow* const registration =
        leadTo({.window = "RegisterLicenseWindow", .content = ContentType::CreateLicense, .alone = true});
    if (!registration) return;
    registration->onClosed = [back, registration] {
        registration->onClosed = {};
        if (!back.empty()) leadTo({.window = back});
    };
}

// --- Another photo ---

void LicenseWidget::openChangePhoto() {
    if (!registPhoto) return;
    if (!hasPhoto()) return openChangePhotoSub(); // the first one is free
    askPrice([this](bool pays) {
        if (pays) openChangePhotoSub();
    });
}

// Calls back at once with false while a photo request is under way or when the points fall short.
// Otherwise the answer comes from the dialog, true only for Yes. If the card is gone by then,
// there is no call at all, which the callers need, as they capture this.
void LicenseWidget::askPrice(std::function<void(bool pays)> answered) {
    if (mustWait<NetMsg::SetPhoto>()) return answered(false); // he would pay for the same photo once more
    const StorePriceInfo& price = priceOfPhoto();
    const std::string point = StoreDescTool::BuildPointName(price.paymentType);
    // Having exactly the price is enough: at a price of 100, 100 points lead to the question and
    // 99 to the toast.
    if (mine().getPoint(price.paymentType) < price.price) {
        Toast::ShowMsg(Toast::KeyWithParam("license.changephotofail", {point}));
        return answered(false);
    }
    const auto told = [self = Ref(this), answered = std::move(answered)](MessageWindowResultType answer) {
        if (self) answered(answer == MessageWindowResultType::Yes);
    };
    MessageWindow::ShowYesNo("license.changephoto", told, {point, WithComma::Convert(price.price)});
}

// The panel stays open. What he has agreed to is the price of one photo, so he is asked about each further
// one. He is also when this one was free, and a late answer has brought him another meanwhile.
void LicenseWidget::openChangePhotoSub() {
    // Both flags live in the callback and last for this showing of the panel. The first pick uses
    // up isAgreed and goes straight to setPhoto; the second finds it false and asks. With wasFree
    // true and a photo present by now, even the first pick asks.
    registPhoto->Show([this, isAgreed = true, wasFree = !hasPhoto()](uint64_t uid) mutable {
        const bool costsMore = wasFree && hasPhoto();
        if (std::exchange(isAgreed, false) && !costsMore) return setPhoto(uid);
        // The panel already shows the new picture when this runs, so a refusal has to put the
        // present photo back.
        askPrice([=, this](bool pays) { pays ? setPhoto(uid) : registPhoto->showCurrent(); });
    });
}

void LicenseWidget::refreshAvatar() {
    avatarInfo_ = Session::instance()->getAvatarGuild();
    Invalidate();
}

// Sets the photo. The player waits for a few seconds at most, but a late answer still counts, as it has been
// paid for.
void LicenseWidget::setPhoto(uint64_t uid) {
    constexpr float patience = 3; // seconds
    NetMsg::SetPhoto request;
    request.photoUid = uid;
    // Shared by the reply, the error and the timer, which may come in different orders and after
    // the card is gone.
    const auto isAnswered = std::make_shared<bool>(false);
    const UnderWay<NetMsg::SetPhoto> mark;
    // Does not look at the flag before acting, so a reply after the timeout still renews the
    // avatar.
    const auto answered = [=, self = Ref(this)](const NetMsg::SetPhoto::Notify&) {
        *isAnswered = true;
        mark.end();
        if (self) self->refreshAvatar();
    };
    const auto failed = [=, self = Ref(this)] {
        // Error and timer both end here, and the exchange lets only the first of them close the
        // panel. After a reply the flag is set and neither does.
        if (!self || std::exchange(*isAnswered, true)) return;
        EngineHelper::setActive(self->registPhoto, false);
        self->refreshAvatar();
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<NetMsg::SetPhoto>(answered),
                             [=](const ReqError&) { failed(); });
    startForLife(EngineHelper::delayed(patience, [=] {
        // Has to come before failed(), which sets the flag tested here. After an earlier error or
        // reply the toast is left out.
        if (!*isAnswered) Toast::ShowMsg(hint("uploadphoto.wait"));
        failed();
    }));
}

} // namespace game
