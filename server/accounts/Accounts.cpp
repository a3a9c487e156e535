#include "server/accounts/Accounts.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/tools/FileUtil.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "server/accounts/AccountFile.h"
#include "state/TeamInfo.h"

namespace game {

namespace fs = std::filesystem;

namespace {

constexpr std::string_view ending = ".account";

constexpr const char* serverFile = "server.states";

std::string fileNameOf(uint64_t accountId) {
    return toText(accountId) + std::string(ending);
}

fs::path freeName(const fs::path& file) {
    for (int32_t i = 1;; ++i) {
        fs::path name = file;
        name += format(".damaged{0}", i);
        if (!fs::exists(name)) return name;
    }
}

// Who has seen the end of the story holds none of its quests. He waits with all others for what comes next.
void continueStory(QuestTotalInfo& log) {
    if (log.mainQuest()) return;
    const QuestTable& table = *Data::QuestTable();
    const QuestData* last = table.InitQuest_Main();
    while (const QuestData* const next = last ? table.getNextQuest(last->id) : nullptr) last = next;
    if (last) log.setQuest(std::make_shared<QuestInfo>(*last));
}

} // namespace

const std::map<uint64_t, std::shared_ptr<Account>>& Accounts::all() {
    if (!loaded_) load();
    return accounts_;
}

std::shared_ptr<Account> Accounts::find(uint64_t id) {
    const auto found = all().find(id);
    if (found == accounts_.end()) return nullptr;
    used_.insert(id);
    return found->second;
}

std::shared_ptr<Account> Accounts::get(uint64_t id) {
    if (const auto account = find(id)) return account;
    const auto account = accounts_[id] = std::make_shared<Account>();
    account->id = id;
    used_.insert(id);
    return account;
}

std::shared_ptr<Account> Accounts::guest(const std::string& device,
                                         const std::function<bool(Account&)>& isHis) {
    for (const auto& [id, account] : all()) {
        if (account->guestDevice == device && !account->player && isHis(*account)) return find(id);
    }
    return nullptr;
}

std::shared_ptr<Account> Accounts::newGuest(const std::string& device) {
    all(); // reads them
    const auto account = get(accounts_.empty() ? 1 : accounts_.rbegin()->first + 1);
    account->guestDevice = device;
    return account;
}

std::shared_ptr<Account> Accounts::ownerOf(const Test& test, std::shared_ptr<TeamInfo>& character) {
    for (const auto& [id, account] : all()) {
        const auto found =
            std::ranges::find_if(account->teams, [&](const auto& team) { return test(*team); });
        if (found == account->teams.end()) continue;
        character = *found;
        return find(id);
    }
    return nullptr;
}

std::shared_ptr<Account> Accounts::ownerOf(uint64_t teamId) {
    std::shared_ptr<TeamInfo> character;
    return ownerOf([&](const TeamInfo& team) { return team.Id() == teamId; }, character);
}

std::shared_ptr<TeamInfo> Accounts::character(uint64_t teamId) {
    std::shared_ptr<TeamInfo> character;
    ownerOf([&](const TeamInfo& team) { return team.Id() == teamId; }, character);
    return character;
}

std::shared_ptr<TeamInfo> Accounts::character(const Text& name) {
    std::shared_ptr<TeamInfo> character;
    ownerOf([&](const TeamInfo& team) { return team.Name() == name; }, character);
    return character;
}

States& Accounts::shared() {
    all(); // reads it
    return shared_;
}

// --- Files ---

void Accounts::load() {
    if (!folder_.empty()) {
        fs::create_directories(folder_);
        finishWriting(folder_);
        std::vector<fs::path> files;
        for (const auto& entry : fs::directory_iterator(folder_)) {
            const fs::path& file = entry.path();
            if (file.extension() == ending || file.filename() == serverFile) files.push_back(file);
        }
        for (const fs::path& file : files) load(file);
    }
    loaded_ = true;
}

void Accounts::load(const fs::path& file) {
    bool isDamaged = false;
    try {
        Bytes bytes = FileUtil::readBytes(file);
        if (file.filename() == serverFile) {
            shared_ = AccountFile::readStates(bytes, isDamaged);
        } else {
            const auto account = AccountFile::read(bytes, isDamaged);
            for (const auto& team : account->teams) {
                team->inventory.removeInvalidItems();
                continueStory(team->quest);
            }
            accounts_[account->id] = account;
            if (isDamaged) used_.insert(account->id); // to write what is left of it
        }
        saved_[file.filename()] = std::move(bytes);
        if (!isDamaged) return;
        const fs::path copy = freeName(file);
        fs::copy_file(file, copy);
        Logger::Error(format("A part of {0} is damaged. All of it is kept as {1}", file.string(),
                             copy.filename().string()));
    } catch (const std::exception& e) {
        const fs::path aside = freeName(file);
        Logger::Error(format("The file {0} cannot be read and is set aside as {1}: {2}", file.string(),
                             aside.filename().string(), e.what()));
        fs::rename(file, aside);
    }
}

void Accounts::addIfChanged(Parts& files, std::string name, Bytes bytes) const {
    const auto saved = saved_.find(name);
    if (saved == saved_.end() ? bytes.empty() : saved->second == bytes) return;
    files.push_back({std::move(name), std::move(bytes)});
}

void Accounts::save() {
    isUrgent_ = false;
    if (folder_.empty() || !loaded_) return;
    for (const auto& [id, account] : accounts_) {
        if (account->takeAsked()) used_.insert(id);
    }
    Parts files;
    for (const uint64_t id : used_) {
        addIfChanged(files, fileNameOf(id), AccountFile::of(*accounts_.at(id)));
    }
    addIfChanged(files, serverFile, AccountFile::of(shared_));
    try {
        for (const Part& file : files) saved_[file.name].clear(); // unknown, should writing fail
        if (!files.empty()) writeTogether(folder_, files);
        for (Part& file : files) saved_[file.name] = std::move(file.bytes);
        std::erase_if(used_, [this](uint64_t id) { return !accounts_.at(id)->player; });
    } catch (const std::exception& e) {
        Logger::Exception(e, "What has changed is not saved");
    }
}

} // namespace game
