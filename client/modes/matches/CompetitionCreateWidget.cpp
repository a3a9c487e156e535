/*
 * Fills the form for a new match room and turns it into one CompetitionCreate request. Show resets
 * the texts and switches, and SetContentType then offers the maps and options of the chosen mode.
 * The two switches go through setPublic and setScoreMode, which keep each switch and its text
 * field in step. OnRoomCreate reads the form, sends the request and closes.
 */
#include "client/modes/matches/CompetitionCreateWidget.h"

#include "client/modes/matches/CompetitionManager.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/random/MersenneTwister.h"
#include "core/text/NumberText.h"
#include "data/field/FieldTable.h"
#include "messages/competition/CompetitionRooms.h"

namespace game {

using namespace NetMsg::Competition;

AUTHORED(CompetitionCreateWidget, WidgetBase, inputTitle, isPublic, within(objPassword, inputPassword),
         mapSelect, within(objOption, timeSelect, tabScoreSuddenDeath, inputScoreSuddenDeath), btnRoomCreate,
         btnCancel)

std::string TimeTabData::getText() const {
    return textOf("Moba", "min", {time});
}
std::string MapTabData::getText() const {
    return FieldDescTool::buildFieldName(fieldId);
}

void CompetitionCreateWidget::onCreate() {
    onClick(btnRoomCreate, [this] { OnRoomCreate(); });
    onClick(btnCancel, [this] { Close(); });
    // The callback sets the opposite of the present state through setPublic, so that the password
    // field follows the switch.
    isPublic->callback = [this](TabMenu& tab) { setPublic(!tab.selected()); };
    tabScoreSuddenDeath->callback = [this](TabMenu& tab) { setScoreMode(!tab.selected()); };
    // Rewrites what is typed as a plain number; text that does not parse empties the field.
    listen(inputScoreSuddenDeath->changed, [this](const std::string& text) {
        int32_t score = 0; // "007" is 7
        inputScoreSuddenDeath->setText(tryParse(text, score) ? toText(score) : "");
    });
}

// Draws one of the titles that the game has.
static std::string suggestTitle() {
    std::vector<std::string> titles;
    for (int32_t i = 0; i < 10; ++i) {
        const std::string key = format("randomtitle{0}", i);
        // The keys must be numbered without a gap: if randomtitle3 is missing, randomtitle4 and
        // later ones are not considered.
        if (!LocalStringMgr::hasString("CompetitionWindow", key)) break;
        titles.push_back(textOf("CompetitionWindow", key));
    }
    if (titles.empty()) return "RandomTitle";
    return titles[static_cast<std::size_t>(
        MersenneTwister::instance.Next(0, static_cast<int32_t>(titles.size())))];
}

void CompetitionCreateWidget::Show(bool show) {
    // Runs on hiding as well as on showing, so neither a title nor a password stays behind in the
    // closed form.
    for (TextInput* const each : {inputTitle.get(), inputPassword.get()}) each->setText("");
    if (show) {
        inputTitle->placeholder->setText(suggestTitle());
        setPublic(true);
        setScoreMode(false);
    }
    WidgetBase::Show(show);
}

// Opens the room to all or not. The password can only be written where it counts.
void CompetitionCreateWidget::setPublic(bool isOpenToAll) {
    isPublic->setSelected(isOpenToAll);
    // An open room must not carry a password, since OnRoomCreate sends whatever this field holds.
    if (isOpenToAll) inputPassword->setText("");
    GUIHelper::SetInteractable(inputPassword, !isOpenToAll);
}
void CompetitionCreateWidget::setScoreMode(bool on) {
    tabScoreSuddenDeath->setSelected(on);
    if (!on) inputScoreSuddenDeath->setText("");
    GUIHelper::SetInteractable(inputScoreSuddenDeath, on);
}

void CompetitionCreateWidget::SetContentType(ContentType type) {
    contentType_ = type;
    std::vector<std::shared_ptr<MapTabData>> maps;
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        if (field->GetContentType() == type) maps.push_back(std::make_shared<MapTabData>(field->id));
    }
    const bool isChoice = type == ContentType::Battle_Moba;
    // Outside Battle_Moba the player gets no choice of map: of three matching fields, only the
    // first in table order stays.
    if (!isChoice && maps.size() > 1) maps.resize(1); // the others have one
    mapSelect->init<MapTabData>({}, 0, maps);
    objOption->setActive(isChoice);
    objPassword->setActive(type != ContentType::Battle_ShowDownSingleBounty);
    std::vector<std::shared_ptr<TimeTabData>> times;
    for (const MobaTimeType each : EnumUtil<MobaTimeType>::GetValues())
        times.push_back(std::make_shared<TimeTabData>(static_cast<int64_t>(each)));
    // The 2 counts from zero: with the values in declared order, 5, 10, 15 and 30, it means 15
    // minutes.
    timeSelect->init<TimeTabData>({}, 2, times);
    setScoreMode(false);
}

std::string CompetitionCreateWidget::GetSelectedFieldId() const {
    const auto map = mapSelect->GetSelected<MapTabData>();
    return map ? map->fieldId : "";
}

// Asks for the room, which comes by itself.
void CompetitionCreateWidget::OnRoomCreate() {
    // mayEnter comes first and tells the player by a toast why he is refused. In either case
    // nothing is sent and the form stays open.
    if (!CompetitionManager::mayEnter(contentType_) || mustWait<CompetitionCreate>()) return;
    CompetitionCreate request;
    request.contentType = contentType_;
    request.title = inputTitle->text().empty() ? inputTitle->placeholder->text : inputTitle->text();
    request.isPublic = isPublic->selected();
    request.fieldId = GetSelectedFieldId();
    request.password = inputPassword->text();
    // Modes other than Battle_Moba send -1 here. There, an empty field gives 0 and isScore stays
    // off even with the switch on, while "7" with the switch on gives 7 and isScore true.
    request.scoreSuddenDeath = -1;
    if (contentType_ == ContentType::Battle_Moba) {
        const auto time = timeSelect->GetSelected<TimeTabData>();
        request.time = time ? time->time : 0;
        request.scoreSuddenDeath = 0;
        tryParse(inputScoreSuddenDeath->text(), request.scoreSuddenDeath);
        request.isScore = request.scoreSuddenDeath > 0 && tabScoreSuddenDeath->selected();
    }
    ask(this, request);
    Close();
}

} // namespace game
