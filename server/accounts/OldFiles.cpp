/*
 * Reads account files of two layouts and hands each account to a callback, while the parts of
 * server.states go to the shared states and the pictures table. An interrupted save is completed
 * first. Then each file is treated by itself: the layout with a single digest is tried before the
 * one split into parts, and a file that throws is logged and passed over. Picture rows are left
 * uncommitted here, so the caller has to commit before putAway moves the files to where read does
 * not look.
 */
#include "server/accounts/OldFiles.h"

#include <algorithm>
#include <cstring>

#include "core/log/Logger.h"
#include "core/text/NumberText.h"
#include "core/tools/FileUtil.h"
#include "records/base/SyncRows.h"
#include "server/accounts/Account.h"
#include "server/subjects/Purchases.h"
#include "state/TeamInfo.h"
#include "sync/SynchronizerMem.h"
#include "sync/codec/Hash.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

namespace fs = std::filesystem;

namespace {

constexpr const char *serverFile = "server.states", *unfinished = "unfinished.save";

struct Part {
    std::string name;
    Bytes bytes;
};

// Each has its size, the digest of what follows, its name, a zero, its bytes. Damaged ones are left out.
std::vector<Part> split(std::span<const uint8_t> bytes, bool& isDamaged) {
    Hash::MD5 md5;
    const std::size_t headSize = sizeof(uint32_t) + md5.Size();
    std::vector<Part> parts;
    while (!bytes.empty()) {
        uint32_t size = 0;
        if (bytes.size() >= headSize) std::memcpy(&size, bytes.data(), sizeof(size));
        // With fewer bytes than a head, size stays 0, and testing that first keeps the subtraction
        // from wrapping below zero. A size that does not fit leaves no way to find the next part,
        // so reading ends here with what was found before.
        if (size == 0 || size > bytes.size() - headSize) {
            isDamaged = true;
            return parts;
        }
        const auto digest = bytes.subspan(sizeof(size), md5.Size()), content = bytes.subspan(headSize, size);
        // Moves on before the content is checked, so a part with a wrong digest costs only itself.
        // A part "mails" with 3 bytes has the size 5 + 1 + 3 = 9 and takes 20 + 9 = 29 bytes with
        // its head.
        bytes = bytes.subspan(headSize + size);
        const auto end = std::ranges::find(content, 0);
        if (end == content.end() || !md5.Verify(content, 0, static_cast<int32_t>(size), digest)) {
            isDamaged = true;
            continue;
        }
        parts.push_back({std::string(content.begin(), end), Bytes(end + 1, content.end())});
    }
    return parts;
}

// The last save, should an end have interrupted it.
void finishWriting(const fs::path& folder) {
    if (!fs::exists(folder / unfinished)) return;
    bool isDamaged = false;
    for (const Part& file : split(FileUtil::readBytes(folder / unfinished), isDamaged)) {
        FileUtil::writeText(FileUtil::within(folder, file.name),
                            {reinterpret_cast<const char*>(file.bytes.data()), file.bytes.size()});
    }
    if (isDamaged) Logger::Error("A part of the last save is damaged: " + (folder / unfinished).string());
    // Comes last: if this is interrupted, the next call writes the same files again from the
    // beginning.
    fs::remove(folder / unfinished);
}

// Gathers the paths before anything is moved, so that putAway does not rename entries of a folder
// that is still being walked. Folders below are not searched, which keeps out what lies in "old".
std::vector<fs::path> filesIn(const fs::path& folder) {
    std::vector<fs::path> files;
    for (const auto& entry : fs::directory_iterator(folder)) {
        const fs::path& file = entry.path();
        if (file.extension() == ".account" || file.filename() == serverFile) files.push_back(file);
    }
    return files;
}

// The first part, whose name is empty, or the oldest files behind their only digest.
void readAccount(SynchronizerMem& reader, Account& account) {
    reader.sync("id", account.id);
    reader.sync("guestDevice", account.guestDevice);
    syncRows(reader, "teams", account.teams);
    reader.sync("lastTeam", account.lastTeam);
}

void checkVersion(SynchronizerMem& reader) {
    if (reader.ReadString() != SerializerHelper::version)
        throw FormatException("its records are of another version");
}

// False means that the digest does not fit and leaves the account untouched, so the caller can try
// the other layout. Once the digest fits, another version throws instead.
bool readOldest(std::span<const uint8_t> bytes, Account& account) {
    Hash::MD5 md5;
    if (bytes.size() <= md5.Size()) return false;
    const auto content = bytes.subspan(md5.Size());
    if (!md5.Verify(content, 0, static_cast<int32_t>(content.size()), bytes.first(md5.Size()))) return false;
    SynchronizerMem reader(content);
    checkVersion(reader);
    readAccount(reader, account);
    reader.sync("purchases", purchases.of(account));
    return true;
}

// One entry of the list "sent". Its three fields fill the columns of pictures in this order.
struct SentPicture : ISyncObjectNullable {
    uint64_t uid = 0, owner = 0;
    List<uint8_t> file;
    void sync(ISynchronizer& s) override {
        s.sync("uid", uid);
        s.sync("owner", owner);
        s.syncbytes("file", file);
    }
};

void takePictures(const Bytes& bytes, Database& database) {
    SynchronizerMem reader(bytes);
    List<std::shared_ptr<SentPicture>> all;
    syncRows(reader, "sent", all);
    for (const auto& each : all)
        database.run("INSERT INTO pictures VALUES(?, ?, ?)", each->uid, each->owner, each->file.get());
}

// "mails" of the account, "1234/mails" of a character.
void takeState(Account& account, Part part) {
    if (part.name == "guestnumber") return SynchronizerMem(part.bytes).sync("number", account.guestNumber);
    const std::size_t slash = part.name.find('/');
    uint64_t teamId = 0;
    // "1234/mails" gives the character 1234 and the state "mails". A name whose front is no number
    // stays whole and goes to the account's own states.
    const bool isOfCharacter = slash != std::string::npos && tryParse(part.name.substr(0, slash), teamId);
    States& states = isOfCharacter ? account.ofCharacters[teamId] : account.states;
    states.load(isOfCharacter ? part.name.substr(slash + 1) : part.name, Row::of(std::move(part.bytes)));
}

} // namespace

void OldFiles::read(const fs::path& folder, const std::function<void(Account&)>& take, States& shared,
                    Database& database) {
    finishWriting(folder);
    for (const fs::path& file : filesIn(folder)) {
        try {
            const Bytes bytes = FileUtil::readBytes(file);
            Account account;
            if (readOldest(bytes, account)) {
                take(account);
                continue;
            }
            bool isDamaged = false;
            std::vector<Part> parts = split(bytes, isDamaged);
            // As split leaves out damaged parts, the first one here may be a later one of the
            // file. Only the part without a name begins with the version, and without that the
            // rest is not read.
            if (parts.empty() || !parts[0].name.empty()) throw FormatException("it is damaged");
            SynchronizerMem reader(parts[0].bytes);
            checkVersion(reader);
            const bool isShared = file.filename() == serverFile;
            if (!isShared) readAccount(reader, account);
            for (Part& part : std::span(parts).subspan(1)) {
                if (!isShared)
                    takeState(account, std::move(part));
                else if (part.name == "pictures")
                    takePictures(part.bytes, database);
                else
                    shared.load(part.name, Row::of(std::move(part.bytes)));
            }
            // Waits for all parts: if one of them throws, the account is not handed over half
            // filled.
            if (!isShared) take(account);
            if (isDamaged) Logger::Error("A part of this file is damaged: " + file.string());
        } catch (const std::exception& e) {
            Logger::Exception(e, "This file cannot be read: " + file.string());
        }
    }
}

void OldFiles::putAway(const fs::path& folder) {
    for (const fs::path& file : filesIn(folder)) {
        fs::create_directories(folder / "old");
        fs::rename(file, folder / "old" / file.filename());
    }
}

} // namespace game
