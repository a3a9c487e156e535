/*
 * Lets the player make a new character: a portrait, a class, costumes and a name. A portrait
 * narrows the classes, and selectCharacter builds a sample character that the description, the
 * class buttons and the model are drawn from. The costumes live in the preview widget, whose
 * callback just rebuilds the model. Confirming the name checks it on the device and sends the
 * request; success stores the new team list and loads the selection scene, while a refusal leads
 * back to the input.
 */
#include "client/login/characters/CreateWindow.h"

#include <algorithm>

#include "battle/monsters/MonsterGenerator.h"
#include "client/assets/text/BadWordChecker.h"
#include "client/field/loading/SceneLoader.h"
#include "client/login/characters/CharacterScene.h"
#include "client/login/characters/CreateButtons.h"
#include "client/net/login/LoginModule.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/ui/buttons/BackButtonHandler.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/links/UILinkActionManager.h"
#include "core/definitions/TextLength.h"
#include "core/text/TextUtil.h"
#include "core/time/GameTime.h"
#include "data/characters/ChrTable.h"
#include "data/characters/presets/MonsterInitialEquipTable.h"
#include "data/items/ItemData.h"
#include "data/skills/SkillData.h"
#include "engine/objects/Scenes.h"
#include "messages/login/Teams.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(CreateWindow, WidgetWindow, desc, preview, Btn_ShowNamePopup, Btn_Close, rows<LobbyChrBtn>(chrs),
         rows<SelectRaceTypeBtn>(raceTypes), within(namePopup, teamnameInput, Btn_Confirm, Btn_Cancel),
         optional(modelViewer), optional(imgBg), optional(videoClip))

using NetMsg::CreateTeam;

// Whether the session is a manager's goes into the choice of classes, and both the portraits and
// the class buttons draw on this list.
static std::vector<const ChrData*> classes() {
    return Data::ChrTable()->GetAllChrs(Session::IsManager());
}

void CreateWindow::onCreate() {
    teamnameInput->limit = TextLength::TeamName;
    listen(teamnameInput->changed,
           [this](const std::string&) { GUIHelper::RemoveTagOfInput(teamnameInput); });
    GUIHelper::AddButtonHandler(Btn_ShowNamePopup, [this] { OnShowNamePopup(); });
    GUIHelper::AddButtonHandler(Btn_Confirm, [this] { OnConfirm(); });
    listen(teamnameInput->editEnded, [this](const std::string&, TextInput::End end) {
        // Cancelling closes the popup and Enter confirms. Other ways to end the editing leave the
        // popup as it is.
        if (end == TextInput::End::Cancelled) namePopup->setActive(false);
        if (end == TextInput::End::Enter) OnConfirm();
    });
    GUIHelper::AddButtonHandler(Btn_Cancel, [this] { namePopup->setActive(false); });
    GUIHelper::AddButtonHandler(Btn_Close, [this] { OnClose(); });
    preview->callback = [this] { CreateTempModel(); };
    // The viewer is read at the time of the click, so it doesn't matter that it may be found just
    // below.
    desc->onSkillClicked = [this](const SkillData& skill) { modelViewer->StartSequence(skill.seq); };
    // A viewer set in the template wins; otherwise the one in the scene is taken. The background
    // image below follows the same rule.
    if (!modelViewer) modelViewer = Scenes::find<ModelViewer>(true);
    SceneObject* const ground = Scenes::findObject("bg_dark");
    if (!imgBg && ground) imgBg = ground->get<Image>();
    GUIHelper::setNativeSizeWithScale(imgBg, false);
    namePopup->setActive(false);
}

void CreateWindow::Show(bool show) {
    WidgetWindow::Show(show);
    if (!show) return;
    AdModuleMgr::eventFirstAccountStart();
    // Needs at least one class, since front() of an empty list is undefined. Showing the window
    // again while the first portrait is still chosen changes nothing.
    OnChrSelected(portraits().front());
}

// --- The class ---

const std::vector<TexturePath>& CreateWindow::portraits() {
    // Built on the first call and kept from then on. Classes that share a picture give one entry,
    // in order of first appearance: pictures a, b, a become a, b.
    if (!portraits_.empty()) return portraits_;
    for (const ChrData* each : classes()) {
        if (std::ranges::find(portraits_, each->chricon()) == portraits_.end()) {
            portraits_.push_back(each->chricon());
        }
    }
    return portraits_;
}

void CreateWindow::OnChrSelected(const TexturePath& tex) {
    // The first call passes even if the path equals the initial one, since no character exists
    // yet.
    if (selected_ && tex == selectedTex_) return;
    selectedTex_ = tex;
    selectedRaceTypes_ = classes();
    std::erase_if(selectedRaceTypes_, [&](const ChrData* each) { return each->chricon() != tex; });
    const bool isOneOfThem =
        selected_ && std::ranges::find(selectedRaceTypes_, selected_->data()) != selectedRaceTypes_.end();
    // Keeps the current class if the new portrait stands for it too, and otherwise takes the first
    // one. The list isn't empty, because the portrait was taken from one of these classes.
    isOneOfThem ? DoInvalidate() : selectCharacter(selectedRaceTypes_.front()->id);
}

void CreateWindow::OnRaceTypeSelected(const ChrData& chrData) {
    // Tapping the current class must do nothing, since selectCharacter would throw away the chosen
    // costumes. Classes are compared by address, which works as both sides point into the same
    // table.
    if (selected_->data() != &chrData) selectCharacter(chrData.id);
}

void CreateWindow::selectCharacter(const RaceType& raceType) {
    if (videoClip) videoClip->Play(raceType);
    selected_ = MonsterGenerator::generateAI(0, raceType, -1, true);
    const auto* const items = Data::LoadedTable<MonsterInitialEquipTable>().getItems(raceType);
    if (items) {
        // Puts the starting equipment on the sample. A class without an entry goes without.
        for (const ItemType each : *items) selected_->addPreviewEquip(each);
    }
    // Has to come before the redraw, because the model wears what the preview holds, and that
    // would still be the costumes of the class before.
    preview->init(raceType);
    DoInvalidate();
}

// --- What it shows ---

// As he will start: with skills yet to learn, and things without the options of those that are only shown.
static std::shared_ptr<MonsterInfo> newcomer(const MonsterInfo& shown) {
    auto newcomer = shown.Clone();
    newcomer->skillInfos = {};
    for (const auto& item : *newcomer->items) {
        item->tier = 0;
        item->option0 = item->option1 = item->option2 = item->option3 = 0;
    }
    return newcomer;
}

void CreateWindow::DoInvalidate() {
    // The code below reads the character, so there is nothing to draw until one is chosen.
    if (!selected_) return;
    chrs->SetData<LobbyChrBtn>(portraits(), [this](const TexturePath& tex, LobbyChrBtn& button) {
        button.Set(tex, tex == selectedTex_, [this](const TexturePath& tapped) { OnChrSelected(tapped); });
    });
    raceTypes->SetData<SelectRaceTypeBtn>(
        selectedRaceTypes_, [this](const ChrData* chrData, SelectRaceTypeBtn& button) {
            button.Set(*chrData, selected_->data() == chrData,
                       [this](const ChrData& tapped) { OnRaceTypeSelected(tapped); });
        });
    CharacterScene::setInFront(selected_->raceType);
    desc->Set(selected_);
    // The description gets the sample itself, but the strength comes from a changed clone without
    // skills, tiers and options.
    desc->showStrengthOf(newcomer(*selected_));
    CreateTempModel();
}

void CreateWindow::CreateTempModel() {
    // Dresses a fresh clone each time, so a costume that is no longer chosen needs no taking off
    // and the sample keeps its starting equipment.
    const auto dressed = selected_->Clone();
    for (const ItemData* each : preview->Selecteds()) dressed->addPreviewEquip(each->id);
    modelViewer->LoadCharacter(*dressed, "idle");
}

void CreateWindow::onFrame() {
    // Reads and clears the shared flag in one go, so that one press isn't handled again in the
    // next frame.
    if (std::exchange(BackButtonHandler::IsBackButtonPressed, false)) onBack();
    WidgetWindow::onFrame();
}

// Closes one layer for a press, from the top down: first a message, then the name popup, and last
// the window, which asks before it leaves.
void CreateWindow::onBack() {
    if (MessageWindow::isMessageWindowActive()) {
        MessageWindow::CloseWnd();
    } else if (namePopup->activeSelf()) {
        namePopup->setActive(false);
    } else {
        OnClose();
    }
}

// --- Its name ---

void CreateWindow::OnShowNamePopup() {
    // Where costumes are offered, one has to be chosen before the name. A class without costumes
    // goes straight on.
    if (!preview->IsEmpty() && preview->Selecteds().empty()) {
        using Link = UILinkActionManager;
        if (Link::Instance) Link::Instance->actionUILink(Link::LinkUIType::Select_NoWear);
        return Toast::ShowMsg(Toast::Key("createteam.selectcostume"));
    }
    namePopup->setActive(true);
    teamnameInput->edit();
}

void CreateWindow::OnConfirm() {
    Text filtered;
    // The trimmed name is written back, so the check here and the request in create() use the same
    // text.
    teamnameInput->setText(std::string(trim(teamnameInput->text()))); // phones add a blank behind a word
    if (BadWordChecker::Instance->isValidTeamname(teamnameInput->text(), filtered)) return create();
    // The check may fail without naming a word, and then the message speaks of special characters.
    // Otherwise the word is shown in it.
    Toast::ShowMsg(filtered.empty() ? Toast::Key("includespchar.checkname")
                                    : Toast::KeyWithParam("createteam.checkname", {filtered.get()}));
    teamnameInput->edit();
}

// What players read of a refusal.
static ToastKey reasonOf(CreateTeam::Error error) {
    switch (error) {
        case CreateTeam::Error::InvalidName:
            return Toast::Key("createteam.invalid");
        case CreateTeam::Error::TeamNameExist:
            return Toast::Key("createteam.teamnameexist");
        // Other errors share one general message, so a new error code still tells the player
        // something.
        default:
            return Toast::Key("errormsgs", "UnknownError");
    }
}

void CreateWindow::create() {
    CreateTeam request;
    request.teamname = teamnameInput->text();
    request.raceType = selected_->raceType;
    // Costumes go out as ids. The starting equipment of the sample is not part of the request.
    for (const ItemData* each : preview->Selecteds()) request.initialCostumes.edit().push_back(each->id);
    request.skipTutorial = skipTutorial;
    ask(this, request, [this](const CreateTeam::Result& reply) {
        if (reply.error != CreateTeam::Error::None) {
            // The popup is still open at this point, so the player can type at once.
            teamnameInput->edit(); // the player tries another one
            return Toast::ShowMsg(reasonOf(reply.error));
        }
        AdModuleMgr::eventCreateCharacter();
        AdModuleMgr::eventFirstAccountDone();
        PelandroMgr::EventCheck(PelandroMgr::AddEventType::CreateNewCharacter);
        // The new list has to be stored before the selection scene loads, so that the scene finds
        // the new character in it.
        LoginModule::Instance->teamList()->Set(reply.teamlist);
        SceneLoader::Load(SceneType::SelectScene);
    });
}

// --- Back ---

void CreateWindow::OnClose() {
    if (mustWait<CreateTeam>()) return; // the others would not show the new one
    // Decides where closing leads: back to the selection if there are characters to choose from,
    // otherwise to the login scene after signing out.
    const bool hasOthers = LoginModule::Instance->teamList()->Count() > 0;
    const auto toOthers = [](MessageWindowResultType answer) {
        if (answer == MessageWindowResultType::Yes) SceneLoader::Load(SceneType::SelectScene);
    };
    // The answer may come when the window is already gone. The reference is tested for that,
    // because the request below is made in the window's name.
    const auto toLogin = [self = Ref(this)](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes || !self) return;
        GameTime::Logout();
        const auto leave = [] {
            PelandroMgr::pelandroLogout();
            SceneLoader::Load(SceneType::LoginScene);
        };
        const auto failed = [=](const ReqError& error) {
            // An error reported by the server keeps the player in this window. Other failures,
            // such as a lost line, leave just as a success does.
            if (!error.serverError) leave(); // nobody has to answer for that
        };
        ask(
            self, NetMsg::GoToSelectChr(), [=](const NetMsg::GoToSelectChr::Result&) { leave(); }, failed);
    };
    if (hasOthers) {
        MessageWindow::ShowYesNo("createscene.confirmclose", toOthers);
    } else {
        MessageWindow::ShowYesNo("createscene.confirmclose2", toLogin);
    }
}

} // namespace game
