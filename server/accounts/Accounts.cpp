#include "server/accounts/Accounts.h"

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/tools/FileUtil.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "sync/SynchronizerMem.h"
#include "sync/codec/Hash.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

namespace fs = std::filesystem;

namespace {

constexpr std::string_view ending = ".account";

// The digest of all that follows: the version of the records and the account.
std::vector<uint8_t> fileOf(const Account& account) {
    SynchronizerMem writer(40960);
    writer.WriteString(SerializerHelper::version);
    const_cast<Account&>(account).sync(writer);
    std::vector<uint8_t> bytes = writer.getBuffer();
    const Hash::Digest digest = Hash::MD5().Calc(bytes, 0, static_cast<int32_t>(bytes.size()));
    const std::span<const uint8_t> head = digest;
    bytes.insert(bytes.begin(), head.begin(), head.end());
    return bytes;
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
    if (!std::exchange(loaded_, true)) load();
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

std::shared_ptr<Account> Accounts::guest(const std::string& device) {
    for (const auto& [id, account] : all()) {
        if (account->guestDevice == device && !account->player) return find(id);
    }
    const auto account = get(accounts_.empty() ? 1 : accounts_.rbegin()->first + 1);
    account->guestDevice = device;
    return account;
}

// --- Files ---

void Accounts::load() {
    if (folder_.empty()) return;
    fs::create_directories(folder_);
    std::vector<fs::path> files;
    for (const auto& entry : fs::directory_iterator(folder_)) {
        if (entry.path().extension() == ending) files.push_back(entry.path());
    }
    for (const fs::path& file : files) {
        try {
            const auto account = read(file);
            accounts_[account->id] = account;
            saved_[account->id] = fileOf(*account);
        } catch (const std::exception& e) {
            const fs::path aside = freeName(file);
            Logger::Error(format("The account {0} cannot be read and is set aside as {1}: {2}", file.string(),
                                 aside.filename().string(), e.what()));
            fs::rename(file, aside);
        }
    }
}

std::shared_ptr<Account> Accounts::read(const fs::path& file) {
    const Bytes bytes = FileUtil::readBytes(file);
    Hash::MD5 md5;
    const std::size_t size = md5.Size();
    if (bytes.size() < size) throw FormatException("it is too short");
    const std::span<const uint8_t> digest(bytes.data(), size), content = std::span(bytes).subspan(size);
    if (!md5.Verify(content, 0, static_cast<int32_t>(content.size()), digest))
        throw FormatException("it is damaged");
    SynchronizerMem reader(content);
    if (reader.ReadString() != SerializerHelper::version)
        throw FormatException("its records are of another version");
    auto account = std::make_shared<Account>();
    account->sync(reader);
    for (const auto& team : account->teams) {
        team->inventory.removeInvalidItems();
        continueStory(team->quest);
    }
    return account;
}

void Accounts::save() {
    if (folder_.empty()) return;
    std::erase_if(used_, [this](uint64_t id) {
        Account& account = *accounts_.at(id);
        return write(account) && !account.player;
    });
}

bool Accounts::write(Account& account) {
    Bytes bytes = fileOf(account);
    Bytes& saved = saved_[account.id];
    if (saved == bytes) return true;
    try {
        FileUtil::writeText(folder_ / (toText(account.id) + std::string(ending)),
                            {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
        saved = std::move(bytes);
        return true;
    } catch (const std::exception& e) {
        Logger::Exception(e, format("The account {0} is not saved", account.id));
        return false;
    }
}

} // namespace game
