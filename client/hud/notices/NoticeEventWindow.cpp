/*
 * Shows the current notices and events in a window with two tabs, a list and a pane for the chosen
 * entry. The news is requested from NoticeDataManager first, and the window opens when the answer
 * is there. Changing the tab refills and sorts curInfoList and selects its first entry;
 * processSelect then fills the pane with a text, a picture or a line saying that there is nothing.
 * At the start of the game the same window comes before the quest, which begins when the window is
 * closed or when there is nothing to show.
 */
#include "client/hud/notices/NoticeEventWindow.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "client/assets/text/LocalData.h"
#include "client/hud/MainMenuWindow.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "data/store/StoreData.h"

namespace game {

AUTHORED(NoticeEventWindow, WidgetWindow, Tab_Notice, Tab_Event, rows<NoticeEventBtn>(gridBtns),
         noticeEventBody, noDataMsg, noticeMsg, noticeImg, loadingMark, closeBtn)
AUTHORED(NoticeEventBtn, Component, newMark)

static std::vector<std::shared_ptr<NoticeInfoScheme>> listOf(NoticeEventWindow::NoticeDataType type) {
    // Without a manager the list is empty, so callers treat that like having no news.
    const NoticeDataManager* const notices = NoticeDataManager::Instance;
    return notices ? notices->getAbleNoticeInfoList(type) : std::vector<std::shared_ptr<NoticeInfoScheme>>();
}

// --- Open and closed ---

void NoticeEventWindow::open(NoticeDataType type, const WidgetBase& linked) {
    if (!NoticeDataManager::Instance) return;
    NoticeDataManager::Instance->reqNoticesList([type, linked = Ref(&linked)] {
        if (linked && linked->running()) show(type, *linked); // else the player has gone on
    });
}
void NoticeEventWindow::show(NoticeDataType type, const WidgetBase& linked) {
    auto* const window = WindowManager::get<NoticeEventWindow>(true);
    if (!window || !Modal::instance()) return;
    // A window that is already open is not shown a second time; it only changes its tab.
    if (!window->isActive()) Modal::instance()->Show(*window->object(), linked.object());
    window->selectTab(type);
}

// Without an answer the game begins all the same.
Routine NoticeEventWindow::awaitFirstNotice() {
    co_await seconds(5);
    // This timer and the answer in showFirstNotice both take the flag with exchange, so whichever
    // comes first acts and the other does nothing. An answer after six seconds therefore opens no
    // window.
    if (std::exchange(isFirstComing_, false)) TutorialMgr::QuestAutoStart();
}
void NoticeEventWindow::showFirstNotice() {
    NoticeDataManager* const notices = NoticeDataManager::Instance;
    if (!notices || notices->isHaveSeenNotice()) return TutorialMgr::QuestAutoStart();
    notices->showFirstNotice();
    // Must be set before the request goes out, because the answer returns at once when it finds
    // the flag cleared.
    isFirstComing_ = true;
    notices->startForLife(awaitFirstNotice());
    notices->reqNoticesList([] {
        if (!std::exchange(isFirstComing_, false)) return;
        const bool hasNotices = !listOf(NoticeDataType::Notice).empty();
        const auto* const menu = WindowManager::get<MainMenuWindow>(false);
        // With nothing to show, or no menu to link the window to, no window opens whose closing
        // could begin the quest, so it is begun here.
        if (!menu || (!hasNotices && listOf(NoticeDataType::Event).empty())) {
            return TutorialMgr::QuestAutoStart();
        }
        show(hasNotices ? NoticeDataType::Notice : NoticeDataType::Event, *menu);
    });
}

void NoticeEventWindow::onCreate() {
    GUIHelper::AddButtonHandler(noticeEventBody, [this] { noticeAction(); });
    GUIHelper::AddButtonHandler(closeBtn, [this] { Close(); });
}

void NoticeEventWindow::Show(bool show) {
    // The tabs are set up once, by the first call. The handler is attached after the first
    // selection, so that selection cannot run tabChanged. Events come first only when there are
    // events and no notices.
    if (tabs_.tabs.empty()) {
        tabs_.init({Tab_Notice, Tab_Event});
        const bool onlyEvents =
            listOf(NoticeDataType::Notice).empty() && !listOf(NoticeDataType::Event).empty();
        tabs_.setSelected(onlyEvents ? Tab_Event : Tab_Notice);
        tabs_.OnTabChanged = [this](TabMenu&) { tabChanged(); };
    }
    const MainMenuWindow* const menu = WindowManager::get<MainMenuWindow>(false);
    if (menu && menu->tabNews) menu->tabNews->setSelected(show);
    WidgetWindow::Show(show);
}
bool NoticeEventWindow::Close() {
    // Runs at every closing, not just after the first notice.
    TutorialMgr::QuestAutoStart();
    return WidgetWindow::Close();
}

// --- The list ---

void NoticeEventWindow::selectTab(NoticeDataType type) {
    if (type == NoticeDataType::Notice) tabs_.setSelected(Tab_Notice);
    if (type == NoticeDataType::Event) tabs_.setSelected(Tab_Event);
    // Called directly, so the list is fetched anew even when that tab was selected before.
    tabChanged();
}
void NoticeEventWindow::tabChanged() {
    DoInvalidate();
    // An empty list needs nothing here: DoInvalidate has already selected 0.
    if (!curInfoList.empty()) processSelect(curInfoList[0]->uid);
}

void NoticeEventWindow::DoInvalidate() {
    const TabMenu* const tab = tabs_.selected();
    curInfoList = tab == Tab_Notice  ? listOf(NoticeDataType::Notice)
                  : tab == Tab_Event ? listOf(NoticeDataType::Event)
                                     : std::vector<std::shared_ptr<NoticeInfoScheme>>();
    // The highest viewOrder comes first, and among equals the latest endTime: (2, 100), (3, 50),
    // (2, 300) become (3, 50), (2, 300), (2, 100). Entries equal in both keep the manager's order.
    std::ranges::stable_sort(curInfoList, std::greater(),
                             [](const auto& each) { return std::pair(each->viewOrder, each->endTime); });
    if (curInfoList.empty()) processSelect(0);
    gridBtns->SetData(this, true);
}

void NoticeEventWindow::Set(int32_t idx, SceneObject& obj, bool) {
    // The grid may ask for a row outside the list; that row is hidden. The check also keeps a
    // negative index from the cast below.
    const bool isThere = idx >= 0 && idx < count();
    obj.setActive(isThere);
    if (!isThere) return;
    obj.need<NoticeEventBtn>().Set(curInfoList[static_cast<std::size_t>(idx)].get(), selectedId,
                                   [this](uint64_t uid) { processSelect(uid); });
}

void NoticeEventBtn::Set(const NoticeInfoScheme* data, uint64_t curSelectId,
                         std::function<void(uint64_t)> callback) {
    if (!data) return;
    // Copied, because the callback may run when the list that owns data has been replaced.
    const uint64_t uid = data->uid;
    TabMenu& tab = object()->need<TabMenu>();
    tab.setSelected(uid == curSelectId);
    tab.setText(LocalData::ParseLocalizedString(data->title));
    tab.callback = [uid, callback = std::move(callback)](TabMenu&) {
        if (uid != 0 && callback) callback(uid);
    };
    const NoticeDataManager* const notices = NoticeDataManager::Instance;
    EngineHelper::setActive(newMark, notices && !notices->isNewNoticeEvent(uid));
}

// --- The chosen one ---

void NoticeEventWindow::processSelect(uint64_t selectId) {
    selectedId = selectId;
    NoticeDataManager* const notices = NoticeDataManager::Instance;
    if (!notices) return;
    notices->setReadNoticeEvent(selectId);
    const auto notice = notices->getNoticeInfo(selectId);
    const bool isPicture = notice && notice->isWebImage();
    noDataMsg->object()->setActive(!notice);
    noticeMsg->object()->setActive(notice && !isPicture);
    // Hidden even for a picture: the loading mark stands in for it until fitPicture exchanges the
    // two.
    noticeImg->object()->setActive(false);
    loadingMark->setActive(isPicture);

    Image* const picture = noticeImg->content->object()->get<Image>();
    TextureUpDownLoader* const pictures = TextureUpDownLoader::Instance;
    // All pictures share this one image, so the earlier request is dropped before a new one is
    // made.
    if (pictures) pictures->Forget(picture); // of what was chosen before
    if (isPicture) {
        const auto loaded = [this](bool isShown) {
            if (isShown) fitPicture();
        };
        const std::string address = LocalData::ParseLocalizedString(notice->contents);
        if (pictures) pictures->LoadNoticeData(picture, notice->uid, address, loaded);
    } else if (notice) {
        noticeMsg->setText(notice->contents);
    } else if (tabs_.selected()) {
        const bool isNotice = tabs_.selected() == Tab_Notice;
        noDataMsg->setText(textOf("noticeevent", isNotice ? "notice.nomsg" : "notice.noevent"));
    }
    // The rows compare their uid with selectedId when they are set, so they must be set again to
    // move the highlight.
    gridBtns->Refresh(true);
}

// Scales the picture to the width of the view.
void NoticeEventWindow::fitPicture() {
    noticeImg->object()->setActive(true);
    loadingMark->setActive(false);
    Rect& place = *noticeImg->content;
    const Texture* const picture = place.object()->get<Image>()->picture;
    const float width = noticeImg->view().size().x;
    // A picture of 1200 by 900 in a view 600 wide gets the rate 0.5 and becomes 600 by 450. The
    // lower bound of 1 keeps a width of 0 from being a divisor.
    const float rate = width / static_cast<float>(std::max(picture->width(), 1));
    place.setSize({width, static_cast<float>(picture->height()) * rate});
}

static StoreMenuCategory menuOf(NoticeEventAction action) {
    switch (action) {
        case NoticeEventAction::Store_Costume:
            return StoreMenuCategory::Costume;
        case NoticeEventAction::Store_Crystal:
            return StoreMenuCategory::Crystal;
        case NoticeEventAction::Store_Gold:
            return StoreMenuCategory::Gold;
        case NoticeEventAction::Store_Summon:
            return StoreMenuCategory::Summon;
        case NoticeEventAction::Store_Consumption:
            return StoreMenuCategory::Consumption;
        case NoticeEventAction::Store_Arena:
            return StoreMenuCategory::Arena;
        // Also reached by NoAction, but noticeAction returns before it would ask for that.
        default:
            return StoreMenuCategory::Package;
    }
}

void NoticeEventWindow::noticeAction() {
    // Looked up anew by its id at each tap; when it is no longer found, the tap does nothing.
    const auto notice =
        NoticeDataManager::Instance ? NoticeDataManager::Instance->getNoticeInfo(selectedId) : nullptr;
    if (!notice || !notice->isEventMsg() || notice->eventAction == NoticeEventAction::NoAction) return;
    const StoreMenuCategory menu = menuOf(notice->eventAction);
    // A menu that is not available now is replaced by None, and the shop is still asked to open.
    ButtonHandler::DoGoToShop(StoreData::IsAbleMenu(menu) ? menu : StoreMenuCategory::None, nullptr);
}

} // namespace game
