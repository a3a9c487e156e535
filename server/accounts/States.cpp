/*
 * Keeps the state of each subject as an object that is made from its saved row when first wanted,
 * and turns it into a row again when it has changed. load() only stores bytes, get() makes the
 * object and reads its row and those of its parts, and save() compares what was asked for since
 * the last rest() and hands rows that differ to a Write, such as the one from into(). All of this
 * works on one map ordered by name, where rows of parts lie under their subject's name until it is
 * read.
 */
#include "server/accounts/States.h"

#include <utility>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "sync/ISyncObject.h"

namespace game {

namespace {

// Both pointers are kept after announce() returns, so they must refer to static things, as typeid
// and formOf() give.
struct Subject {
    const std::type_info* type;
    const States::Form* form;
};
std::map<std::string_view, Subject>& subjects() { // made for the first one that is announced
    static std::map<std::string_view, Subject> all;
    return all;
}

} // namespace

void States::announce(const char* subject, const std::type_info& type, const Form& form) {
    // try_emplace leaves an earlier entry as it is: the same type may be announced again, another
    // one under that name throws.
    if (*subjects().try_emplace(subject, &type, &form).first->second.type == type) return;
    throw InvalidOperationException(format("Two subjects of the server are called \"{0}\"", subject));
}

bool States::isOfItsForm(std::string_view subject, const Bytes& row) {
    // A part such as "guilds/17" is looked up as "guilds"; without a slash, substr takes the whole
    // name.
    const std::size_t end = subject.find('/');
    const bool isPart = end != std::string_view::npos;
    const auto known = subjects().find(subject.substr(0, end));
    if (known == subjects().end() || !Row::isWhole(row)) return true;
    const Form& form = *known->second.form;
    const auto read = isPart ? form.readPart : form.sync;
    if (!read) return true;
    try {
        // The trial reads into an object of its own, which lives until this call ends, so no
        // running state changes.
        Row::read(row, [&](ISynchronizer& s) { read(form.make().get(), s); });
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

void* States::get(std::string_view subject, const Form& form) {
    auto known = entries_.find(subject);
    if (known == entries_.end()) known = entries_.try_emplace(std::string(subject)).first;
    // This reference stays valid while entries are added or erased around it, as setAside() and
    // readParts() do, because the map is a std::map.
    Entry& entry = known->second;
    // Set on every call, also when the object exists, since save() otherwise passes over the
    // entry.
    entry.isAsked = true;
    if (entry.object) return entry.object.get();
    entry.form = &form;
    entry.object = form.make();
    if (!form.sync) return entry.object.get();
    try {
        if (!entry.row.empty())
            Row::read(entry.row, [&](ISynchronizer& s) { form.sync(entry.object.get(), s); });
    } catch (const std::exception& e) {
        // The failed read may have filled the object by half. With its row emptied, the new one
        // counts as changed at the next save().
        entry.object = form.make();
        setAside(subject, std::exchange(entry.row, {}));
        Logger::Exception(e, format("What was saved of \"{0}\" cannot be read and is set aside", subject));
    }
    if (form.parts) readParts(subject, entry); // which are there also when its own row is lost
    return entry.object.get();
}

const void* States::look(std::string_view subject, const Form& form) {
    const auto known = entries_.find(subject);
    const bool isRead = known != entries_.end() && known->second.object;
    // An object that exists is returned without being marked, so a change made through it might
    // not be saved.
    return isRead ? known->second.object.get() : get(subject, form);
}

// The name under which a part of a subject is saved: "guilds/17" for guild 17.
static std::string partName(std::string_view subject, uint64_t id) {
    return format("{0}/{1}", subject, id);
}

void States::readParts(std::string_view subject, Entry& entry) {
    const std::string prefix = std::string(subject) + '/';
    std::map<std::string, Bytes> rows;
    const auto first = entries_.lower_bound(prefix);
    auto end = first;
    for (; end != entries_.end() && end->first.starts_with(prefix); ++end)
        rows[end->first] = std::move(end->second.row);
    entries_.erase(first, end);
    for (const auto& [name, row] : rows) {
        uint64_t id = 0;
        if (!tryParse(name.substr(prefix.size()), id)) { // it was set aside
            // The new entry is not marked, so save() writes it again only when it writes all.
            entries_[name].row = row;
            continue;
        }
        // Kept even if reading fails below: the full pass of saveParts() then deletes the row if
        // the object has no part with this id.
        entry.parts[id] = row;
        try {
            Row::read(row, [&](ISynchronizer& s) { entry.form->readPart(entry.object.get(), s); });
        } catch (const std::exception& e) {
            setAside(name, row);
            entry.hasDamagedParts = true;
            Logger::Exception(e, format("What was saved of \"{0}\" cannot be read and is set aside", name));
        }
    }
}

void States::saveParts(const std::string& subject, Entry& entry, bool all, const Write& write) {
    // Damaged parts force one full pass. When all is set, the mark is not cleared, so the next
    // ordinary save makes a full pass too.
    const bool onlyChanged = entry.form->changedParts && !all && !std::exchange(entry.hasDamagedParts, false);
    auto parts = (onlyChanged ? entry.form->changedParts : entry.form->parts)(entry.object.get());
    if (!onlyChanged) {
        // The null makes the loop below delete the row. In a pass over changed parts alone, a part
        // that is gone is deleted only if changedParts() names it with a null.
        for (const auto& [id, row] : entry.parts) parts.try_emplace(id, nullptr); // it is gone
    }
    for (const auto& [id, part] : parts) {
        Bytes& row = entry.parts[id];
        if (!part) {
            entry.parts.erase(id);
            write(partName(subject, id), {});
        } else if (Row::write(row, [&part = part](ISynchronizer& s) { part->sync(s); }) || all) {
            write(partName(subject, id), row);
        }
    }
}

void States::setAside(std::string_view subject, const Bytes& row) {
    int32_t number = 1;
    // If "guilds.damaged1" is taken, the row goes to "guilds.damaged2", so no earlier one is
    // overwritten.
    const auto name = [&] { return format("{0}.damaged{1}", subject, number); };
    while (entries_.contains(name())) ++number;
    Entry& aside = entries_[name()];
    aside.row = row;
    aside.isAsked = true;
}

States::Write States::into(Database& accounts, uint64_t account, uint64_t character) {
    // The database is held by reference and must outlive the returned function; the two numbers
    // are copied.
    return [=, &accounts](const std::string& subject, const Bytes& row) {
        if (row.empty()) {
            accounts.run("DELETE FROM states WHERE account = ? AND character = ? AND subject = ?", account,
                         character, subject);
        } else {
            accounts.run("INSERT OR REPLACE INTO states VALUES(?, ?, ?, ?)", account, character, subject,
                         row);
        }
    };
}

void States::save(bool all, const Write& write) {
    for (auto& [subject, entry] : entries_) {
        if (!entry.isAsked && !all) continue;
        const auto sync = [&](ISynchronizer& s) { entry.form->sync(entry.object.get(), s); };
        // Row::write also brings the entry's row up to date. An entry without an object is written
        // once, as the exchange clears its mark.
        const bool hasChanged = entry.object ? entry.form->sync && Row::write(entry.row, sync)
                                             : std::exchange(entry.isAsked, false); // set aside
        // An empty row means deletion to into(), so an entry that has none is not handed on.
        if ((hasChanged || all) && !entry.row.empty()) write(subject, entry.row);
        if (entry.object && entry.form->parts) saveParts(subject, entry, all, write);
    }
}

void States::rest() {
    // Clears the mark of rows set aside too, so save() has to come first, or they are not written.
    for (auto& [subject, entry] : entries_) entry.isAsked = false;
}

void States::forgetSaved() {
    // Changes that were not saved go with their objects. Entries without an object go as well.
    std::erase_if(entries_, [](const auto& each) { return !each.second.object || each.second.form->sync; });
}

} // namespace game
