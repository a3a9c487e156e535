/*
 * Links the player's account to a tag by web request and keeps the outcome in the session's
 * fandomBoxInfo, from which the window draws itself. Loading, updating and clearing all go through
 * ask, which tells the player of failures itself, so its callers just stop on null. Requests made
 * from the window run on the session and may outlast it. Each caller compares the user before and
 * after the wait, so that an answer never lands on another account.
 */
#include "client/app/options/FandomBoxWindow.h"

#include "client/net/session/Session.h"
#include "client/net/web/WebPlatformClient.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/toasts/Toast.h"
#include "core/definitions/FandomBoxInfo.h"
#include "core/text/TextUtil.h"
#include "engine/device/Desktop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(FandomBoxWindow, WidgetWindow, linked, not_linked, linked_ggtag, newTag, Btn_Clear, Btn_Update, url,
         Btn_OpenUrl)

namespace {

using UpdateMode = FandomBoxWindow::UpdateMode;

struct PacketFandomBoxUpdate {
    static constexpr int32_t noResult = -1; // something else has answered in its place

    // Starts at noResult rather than 0, so a reply that never filled it in cannot pass for
    // success.
    int32_t resule_code = noResult; // 0 when it was done
    uint64_t user_nid = 0;
    std::string gg_id; // the tag now: empty or "0" for none
    std::string gg_tag_id;
    JSON_MEMBERS(resule_code, user_nid, gg_id, gg_tag_id)

    bool isLinked() const { return !gg_id.empty() && gg_id != "0"; }
};

// Null when it was not done: the player has been told why.
Task<std::unique_ptr<PacketFandomBoxUpdate>> ask(std::string ggTag, UpdateMode updateMode) {
    auto request = WebPlatform::Request::BuildPlatformServerRequest(WebPlatform::Request::Url_FandomBox);
    request.insertParam("user_nid", Session::userNid());
    request.insertParam("gg_tag_id", ggTag);
    request.insertParam("flag", static_cast<int32_t>(updateMode));
    std::unique_ptr<PacketFandomBoxUpdate> reply;
    try {
        reply = co_await WebPlatformClient::PostFormAsync<PacketFandomBoxUpdate>(request);
    } catch (const OperationCanceledException&) {
        // Passed on so that a canceled request ends its caller quietly instead of showing the
        // player an error.
        throw;
    } catch (const Exception&) { // it is in the log
    }
    if (!reply || reply->resule_code == PacketFandomBoxUpdate::noResult) {
        Toast::ShowMsg(Toast::Key("fandombox.exception"));
        reply = nullptr;
    } else if (reply->resule_code != 0) {
        // The code picks the text: 3 gives the key fandombox.error_3.
        Toast::ShowMsg(Toast::Key(format("fandombox.error_{0}", reply->resule_code)));
        reply = nullptr;
    }
    co_return reply;
}

void keepLink(const PacketFandomBoxUpdate& reply) {
    if (!Session::instance()) return;
    const FandomBoxInfo info{reply.gg_id};
    // Null stands for no link, so whoever reads the session needs to test only the pointer and
    // never meets a tag of "0".
    Session::instance()->fandomBoxInfo = reply.isLinked() ? std::make_shared<FandomBoxInfo>(info) : nullptr;
}

} // namespace

// Another player may sign in before the answer comes, or after one whose link is known.
Routine FandomBoxWindow::LoadFandomBoxInfo() {
    static uint64_t known = 0;
    const uint64_t user = Session::userNid();
    // known holds the user of the last call. When 7 follows 5, the link of 5 is dropped before the
    // request, so it is not shown for 7 even if that fails. The same user keeps the old link until
    // a good answer comes.
    if (std::exchange(known, user) != user) Session::instance()->fandomBoxInfo = nullptr;
    const auto reply = co_await ask("", UpdateMode::Load);
    if (reply && Session::userNid() == user) keepLink(*reply);
}

void FandomBoxWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Clear, [this] { OnClear(); });
    GUIHelper::AddButtonHandler(Btn_Update, [this] { OnUpdate(); });
    GUIHelper::AddButtonHandler(Btn_OpenUrl, [this] { Browser::get().open(url); });
}

void FandomBoxWindow::onEnable() {
    // Btn_Update depends on whether the field is empty, so each change of the text has to redraw
    // the window.
    listen(newTag->changed, [this](const std::string&) { Invalidate(); });
}

void FandomBoxWindow::OnUpdate() {
    if (_updating) return;
    const std::string tag = newTag->text();
    newTag->setText("");
    update(tag, UpdateMode::Update);
}

void FandomBoxWindow::OnClear() {
    if (_updating) return;
    MessageWindow::ShowYesNo("fandombox.confirmclear", [self = Ref(this)](MessageWindowResultType answer) {
        // Time passes while the question is open: the window may have gone, or another request may
        // have started, so both are checked again.
        if (!self || answer != MessageWindowResultType::Yes || self->_updating) return;
        self->update("", UpdateMode::Clear);
    });
}

// The link is the account's, so the answer counts also when the window has gone.
void FandomBoxWindow::update(std::string ggTag, UpdateMode updateMode) {
    // DoUpdate is static and takes the window as a Ref, so it can go on without it. _updating
    // keeps a second request from starting meanwhile.
    _updating = Session::instance()->startForLife(DoUpdate(this, std::move(ggTag), updateMode));
}
Routine FandomBoxWindow::DoUpdate(Ref<FandomBoxWindow> window, std::string ggTag, UpdateMode updateMode) {
    const uint64_t user = Session::userNid();
    const auto reply = co_await ask(ggTag, updateMode);
    if (!reply || Session::userNid() != user) co_return;
    // A result code of 0 can still come with no tag. After Clear that is what was wanted;
    // otherwise the tag was not accepted, and the link in the session stays as it was.
    if (updateMode != UpdateMode::Clear && !reply->isLinked()) {
        Toast::ShowMsg(Toast::Key("fandombox.error_invalidid"));
        co_return;
    }
    // The mode is part of the key: Clear gives fandombox.clear_success.
    Toast::ShowMsg(Toast::Key(format("fandombox.{0}_success", toLower(toText(updateMode)))));
    keepLink(*reply);
    if (window) window->Invalidate();
}

void FandomBoxWindow::DoInvalidate() {
    // Without a session the window shows the same as without a link.
    const auto* info = Session::instance() ? Session::instance()->fandomBoxInfo.get() : nullptr;
    linked->setActive(info);
    not_linked->setActive(!info);
    linked_ggtag->setText(info ? "G-" + info->ggTag : "");
    GUIHelper::SetInteractable(Btn_Update, !newTag->text().empty(), Toast::Key("fandombox.inputempty"));
    GUIHelper::SetInteractable(Btn_Clear, info != nullptr, Toast::Key("fandombox.notlinked"));
    WidgetWindow::DoInvalidate();
}

} // namespace game
