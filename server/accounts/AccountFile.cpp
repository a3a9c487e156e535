/*
 * Turns an account, or a set of states alone, into the bytes of one file and back. What is written
 * is a list of named parts: in front one with an empty name, which has the version and, for an
 * account, its own data, then one for each saved subject. Reading takes off the first part, checks
 * the version before anything else is read, and hands the rest to the states they belong to.
 * Accounts can also come in a form without parts, which is recognised by its digest and tried
 * first.
 */
#include "server/accounts/AccountFile.h"

#include "core/generic/Exception.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "server/accounts/Account.h"
#include "server/subjects/Purchases.h"
#include "sync/SynchronizerMem.h"
#include "sync/codec/Hash.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

namespace {

constexpr std::string_view slash = "/"; // between a character's id and the subject

// The first part, whose name is empty: the version of the records and the account itself.
Part mainPart(const Account* account) {
    SynchronizerMem writer(40960);
    writer.WriteString(SerializerHelper::version);
    // The same sync reads and writes, so it is not const; here it runs with a writer.
    if (account) const_cast<Account*>(account)->sync(writer);
    return {{}, writer.getBuffer()};
}

void checkVersion(SynchronizerMem& reader) {
    if (reader.ReadString() != SerializerHelper::version)
        throw FormatException("its records are of another version");
}

// Without the first part, to whose bytes the reader goes on.
Parts split(std::span<const uint8_t> bytes, Bytes& first, bool& isDamaged) {
    Parts parts = splitParts(bytes, isDamaged);
    // The version must be known before any subject is loaded, so a named part in front counts as
    // damage to the whole.
    if (parts.empty() || !parts[0].name.empty()) throw FormatException("it is damaged");
    first = std::move(parts[0].bytes);
    parts.erase(parts.begin());
    return parts;
}

// Files that have no parts are a digest and all that follows it.
std::span<const uint8_t> withoutParts(std::span<const uint8_t> bytes) { // empty for all others
    Hash::MD5 md5;
    // Content is at least one byte, so an empty result can only mean that this is not such a file.
    if (bytes.size() <= md5.Size()) return {};
    const auto content = bytes.subspan(md5.Size());
    const bool isWhole =
        md5.Verify(content, 0, static_cast<int32_t>(content.size()), bytes.first(md5.Size()));
    return isWhole ? content : std::span<const uint8_t>();
}

std::shared_ptr<Account> readWithoutParts(std::span<const uint8_t> content) {
    SynchronizerMem reader(content);
    checkVersion(reader);
    auto account = std::make_shared<Account>();
    account->sync(reader);
    reader.sync("purchases", purchases.of(*account));
    return account;
}

// "mails" of the account, "1234/mails" of a character.
void load(Account& account, Part part) {
    const std::size_t at = part.name.find(slash);
    uint64_t teamId = 0;
    // For "1234/mails" the slash is at 4, teamId becomes 1234 and "mails" is left as the name. A
    // name whose beginning is no number goes to the account's states uncut.
    if (at == std::string::npos || !tryParse(part.name.substr(0, at), teamId))
        return account.states.load(std::move(part));
    part.name.erase(0, at + slash.size());
    account.ofCharacters[teamId].load(std::move(part));
}

} // namespace

Bytes AccountFile::of(const Account& account) {
    Parts parts = account.states.save();
    for (const auto& [teamId, states] : account.ofCharacters) {
        for (Part& part : states.save()) {
            parts.push_back({toText(teamId) + std::string(slash) + part.name, std::move(part.bytes)});
        }
    }
    // Inserted last but in front, where split looks for it.
    parts.insert(parts.begin(), mainPart(&account));
    return joinParts(parts);
}

std::shared_ptr<Account> AccountFile::read(std::span<const uint8_t> bytes, bool& isDamaged) {
    if (const auto content = withoutParts(bytes); !content.empty()) return readWithoutParts(content);
    Bytes first;
    Parts parts = split(bytes, first, isDamaged);
    SynchronizerMem reader(first);
    checkVersion(reader);
    auto account = std::make_shared<Account>();
    account->sync(reader);
    for (Part& part : parts) load(*account, std::move(part));
    return account;
}

Bytes AccountFile::of(const States& states) {
    Parts parts = states.save();
    // Without subjects there is no file at all, not one with only a version.
    if (parts.empty()) return {};
    parts.insert(parts.begin(), mainPart(nullptr));
    return joinParts(parts);
}

States AccountFile::readStates(std::span<const uint8_t> bytes, bool& isDamaged) {
    Bytes first;
    Parts parts = split(bytes, first, isDamaged);
    SynchronizerMem reader(first);
    checkVersion(reader);
    States states;
    // Names are taken whole here: a slash in them has no meaning, as no characters are involved.
    for (Part& part : parts) states.load(std::move(part));
    return states;
}

} // namespace game
