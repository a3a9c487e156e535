/*
 * Compares the fields that objects synchronize with their description in the text files of
 * messages/wire. The constructor reads those files into headers_, enums_ and entries_. In
 * differences(), an object visits a WireRecorder, which notes its fields as "key kind" and follows
 * the records nested in it; compare() then sets these notes beside the description, and
 * compareMembers() does so for enumerations. seenRecords_ and seenEnums_ last from call to call,
 * so nested records and enumerations are not compared again. version() needs no object: it makes a
 * digest of the descriptions.
 */
#include "tests/support/data/WireForm.h"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

#include "core/assets/AssetPath.h"
#include "core/generic/Type.h"
#include "core/ids/GridPos.h"
#include "core/math/Vector3.h"
#include "core/text/Base64.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/time/DateTimeOffset.h"
#include "core/values/RaceType.h"
#include "core/values/Tuple2.h"
#include "core/values/Vec3.h"
#include "sync/ValueSynchronizer.h"
#include "sync/codec/Hash.h"
#include "tests/support/SampleData.h"

namespace game {

namespace {

using Records = std::map<std::string, std::vector<WireForm::Field>>;

// The pointer is never read, so the calls for elements may pass null: its type alone picks the
// overload. A std::vector<int32_t> becomes "list<int32>", and a type that is not listed here goes
// by its registered name.
template <class T>
std::string kindOf(const T*) {
    if constexpr (std::same_as<T, bool>) return "bool";
    if constexpr (std::same_as<T, int8_t>) return "sbyte";
    if constexpr (std::same_as<T, uint8_t>) return "byte";
    if constexpr (std::same_as<T, uint16_t>) return "uint16";
    if constexpr (std::same_as<T, int32_t>) return "int32";
    if constexpr (std::same_as<T, uint32_t>) return "uint32";
    if constexpr (std::same_as<T, int64_t>) return "int64";
    if constexpr (std::same_as<T, uint64_t>) return "uint64";
    if constexpr (std::same_as<T, float>) return "float";
    if constexpr (std::same_as<T, double>) return "double";
    if constexpr (std::same_as<T, std::string>) return "string";
    if constexpr (std::same_as<T, DateTimeOffset>) return "datetime";
    return typeOf<T>().name;
}
template <class T>
std::string kindOf(const std::vector<T>*) {
    return "list<" + kindOf(static_cast<const T*>(nullptr)) + ">";
}
template <class T>
std::string kindOf(const HashSet<T>*) {
    return "set<" + kindOf(static_cast<const T*>(nullptr)) + ">";
}
template <class K, class V>
std::string kindOf(const Dictionary<K, V>*) {
    return "map<" + kindOf(static_cast<const K*>(nullptr)) + "," + kindOf(static_cast<const V*>(nullptr)) +
           ">";
}
// Noted like the bare value, so the form does not tell that it may be absent.
template <class T>
std::string kindOf(const Maybe<T>*) {
    return kindOf(static_cast<const T*>(nullptr));
}

// The class of the objects behind a view of a field, which is the last in its name: "ItemSchema" for
// game::ObjectListOf<std::shared_ptr<game::ItemSchema> >. The one template, AchievementInfo, is named with
// it.
template <class View>
std::string objectOf(const View& view) {
    const std::string name = Type::named(typeid(view)).fullName;
    const std::size_t start = name.rfind("game::");
    // Without a closing character the length is huge, and substr cuts it at the end of the name.
    const std::string last = WireForm::nameOf(name.substr(start, name.find_first_of(" >,", start) - start));
    const bool isOfInfo = name.substr(0, start).ends_with("AchievementInfo<");
    return isOfInfo ? format("AchievementInfo<{0}>", last) : last;
}

// Notes the fields that an object visits, "level int32", and those of the records that it holds. It reads:
// each list has one element.
class WireRecorder final : public ValueSynchronizer<WireRecorder> {
public:
    WireRecorder(Records& records, const std::map<std::string, WireForm::Entry>& entries)
        : records_(records), entries_(entries) {}

    std::vector<WireForm::Field> fields;

    template <class T>
    [[gnu::used]] void transfer(const char* key, T& value) {
        // An object that reads a count and then loops goes round once, and a flag becomes true, so
        // that the fields behind them are visited too. Other types keep the value they have.
        if constexpr (std::is_integral_v<T>) value = 1; // counts too
        note(key, kindOf(&value));
    }

    // Makes objects take the way they take when they read.
    bool reading() const override { return true; }
    void checkVersion(int32_t) override { note("version", "int32"); }
    void syncteamid(const char* key, uint64_t&) override { note(key, "teamid"); }
    void syncbytes(const char* key, List<uint8_t>&) override { note(key, "bytes"); }
    void sync(const char* key, ByteSegment&, bool) override { note(key, "segment"); }
    using ValueSynchronizer::sync;

private:
    void note(const std::string& key, const std::string& kind, const EnumTable* names = nullptr) {
        // The table of the enumeration goes along with the text, for compare() to check the
        // members once the field itself has matched.
        fields.push_back({key + " " + kind, names});
    }

    void syncEnumValue(const char* key, int32_t&, EnumNames names) override {
        note(key, "enum " + names().type(), &names());
    }
    void syncEnumValues(const char* key, List<int32_t>&, EnumNames names) override {
        note(key, "list<enum " + names().type() + ">", &names());
    }
    void syncObject(const char* key, ObjectField& value) override {
        note(key, record(value, [&](ISynchronizer& s) { value.create(s); }));
    }
    void syncInPlace(const char* key, ObjectField& value) override {
        // "value" sets an object that is part of its holder apart from one that is created, as in
        // syncObject.
        note(key, "value " + record(value, [&](ISynchronizer& s) { value.visit(s); }));
    }
    void syncObjects(const char* key, ObjectList& value) override {
        note(key, "list<" + element(value) + ">");
    }
    void syncInPlace(const char* key, ObjectList& value) override {
        note(key, "list<value " + element(value) + ">");
    }
    // Written like any other list: the limit is not part of the form.
    void syncNullObjects(const char* key, ObjectList& value, int32_t) override {
        note(key, "list<" + element(value) + ">");
    }
    void syncObjects(const char* key, ObjectMap<int32_t>& value) override {
        // Any key will do, since its type is already in the text and the entry is there for the
        // sake of its value.
        note(key, "map<int32," + mapped(value, 1) + ">");
    }
    void syncObjects(const char* key, ObjectMap<std::string>& value) override {
        note(key, "map<string," + mapped(value, "1") + ">");
    }

    std::string element(ObjectList& list) {
        // The one element is added within the visit. If record() decides not to visit, the list
        // stays empty.
        list.reset(true);
        return record(list, [&](ISynchronizer& s) { list.addFrom(s); });
    }
    template <class Key, class Value>
    std::string mapped(ObjectMap<Key>& map, const Value& key) {
        map.reset(true);
        return record(map,
                      [&](ISynchronizer& s) { map.add(key, [&](ObjectField& value) { value.create(s); }); });
    }

    // Visits only records that have an entry: others, such as battles, may need more than an empty object.
    // They are noted without fields.
    template <class View, class Visit>
    std::string record(const View& view, Visit visit) {
        const std::string name = objectOf(view);
        const auto entry = entries_.find(name);
        const bool hasEntry = entry != entries_.end();
        constexpr std::string_view varying = "SkillTarget"; // by its type, as messages/wire/records.txt says
        // A record without a description is kept with no fields, so that compare() comes to it and
        // reports that it has none.
        if (!hasEntry && name != varying) records_[name];
        // An entry with a number of its own is not followed from here, just named. A record that
        // is already in the map has been visited, is being visited, or was seen in an earlier
        // call.
        if (!hasEntry || entry->second.id != -1 || records_.contains(name)) return name;
        records_[name]; // so a record that holds its like ends
        // The inner recorder shares records_, so records at any depth end up in one map, while its
        // fields stay apart from those of the holder.
        WireRecorder inner(records_, entries_);
        visit(inner);
        records_[name] = inner.fields;
        return name;
    }

    Records& records_;
    const std::map<std::string, WireForm::Entry>& entries_;
};

// Enumerations are compared by the end of their names: the wire form's RewardItem::Type is Type here, and
// CastleInfo::Phase is CastlePhase.
bool isSame(const std::string& ours, const std::string& theirs) {
    const std::size_t start = theirs.find("enum ");
    // All up to and including "enum " has to be equal, the key and any "list<" among it; other
    // fields have to be equal as a whole.
    if (start == std::string::npos || ours.compare(0, start + 5, theirs, 0, start + 5) != 0)
        return ours == theirs;
    const std::size_t scope = theirs.rfind("::");
    // For "types list<enum RewardItem::Type>" the rest is "Type>", with which "types list<enum
    // Type>" ends. Without a scope, the rest starts at "enum " and the whole name counts.
    return ours.ends_with(theirs.substr(scope == std::string::npos ? start : scope + 2));
}

// "RewardItem::Type" for "types list<enum RewardItem::Type>".
std::string enumOf(const std::string& field) {
    // The field must hold "enum ". It does where compare() asks: a field of ours with a table has
    // it, and isSame() lets it match nothing that lacks it.
    const std::size_t start = field.find("enum ") + 5;
    return field.substr(start, field.find('>', start) - start);
}

} // namespace

std::string WireForm::nameOf(const std::string& fullName) {
    std::string_view name = fullName;
    // The order matters: "game::NetMsg::BuyItem" loses "game::" first and then "NetMsg::", which
    // leaves "BuyItem".
    for (const std::string_view scope : {"game::", "NetMsg::"}) {
        if (name.starts_with(scope)) name.remove_prefix(scope.size());
    }
    return std::string(name);
}

WireForm::WireForm() {
    for (const auto& file : std::filesystem::directory_iterator(sampleDataDir() / "../messages/wire")) {
        std::ifstream in(file.path());
        std::vector<std::string>* fields = nullptr;
        for (std::string line; std::getline(in, line);) {
            // Without a '#' find gives npos, and erase throws for a place past the end: hence the
            // min.
            line.erase(std::min(line.find('#'), line.size())); // comments
            // In a line of nothing but spaces, npos + 1 is 0, so all of it goes.
            line.erase(line.find_last_not_of(' ') + 1);
            if (line.empty()) continue;
            // Four spaces make a line a field of the latest head; a line without them is a head:
            // kind, name and perhaps a number.
            if (line.starts_with("    ")) {
                if (!fields) throw FormatException("A field without a message: " + line);
                fields->push_back(line.substr(4));
                continue;
            }
            std::istringstream head(line);
            Entry entry;
            std::string name;
            head >> entry.kind >> name;
            // -1 marks a record without a number, the sort that the recorder follows into.
            if (!(head >> entry.id)) entry.id = -1;
            entry.file = "messages/wire/" + file.path().filename().string();
            if (entry.kind == "header") {
                // Headers and enumerations may be continued under a second head of the same name,
                // which adds to their lines. Any other name may stand just once in all the files.
                fields = &headers_[name];
            } else if (entry.kind == "enum") {
                fields = &enums_[name];
            } else {
                const auto [added, isNew] = entries_.emplace(name, entry);
                if (!isNew)
                    throw FormatException(
                        format("{0} stands in {1} and {2}", name, entry.file, added->second.file));
                fields = &added->second.fields;
            }
        }
    }
}

static std::string textOf(const std::string& name, const WireForm::Entry& entry) {
    // The file is left out, so a record can move to another file without a change of version().
    std::string text = format("{0} {1} {2}\n", entry.kind, name, entry.id);
    for (const std::string& field : entry.fields) text += format("    {0}\n", field);
    return text;
}

// Whether the field, "items list<ItemSchema>", holds such records.
static bool holds(const std::string& field, const std::string& record) {
    const auto isWord = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
    // The search starts at the space after the key, so a key is never taken for a record. "Item"
    // is not held by "items list<ItemSchema>", because a letter follows it there.
    const std::size_t at = field.find(record, field.find(' ')), end = at + record.size();
    return at != std::string::npos && !isWord(field[at - 1]) && (end == field.size() || !isWord(field[end]));
}

std::vector<std::string> WireForm::partsOf(const std::string& record) const {
    // A list of work that also is the result: the parts of each record are put at its end and get
    // their turn later. Names that are in it are not added again, so records that hold each other
    // come to an end. An unknown record makes at() throw.
    std::vector<std::string> all{record};
    for (std::size_t i = 0; i < all.size(); ++i) { // it grows
        const std::vector<std::string>& fields = entries_.at(all[i]).fields;
        for (const auto& [name, entry] : entries_) {
            const auto isIn = [&name](const std::string& field) { return holds(field, name); };
            if (std::ranges::count(all, name) == 0 && std::ranges::any_of(fields, isIn)) all.push_back(name);
        }
    }
    return all;
}

std::string WireForm::version(const std::string& record) const {
    std::string form;
    if (record.empty()) {
        for (const auto& [kind, fields] : headers_) form += textOf(kind, {"header", -1, fields, ""});
        // entries_ is sorted by name, so the order in which the files were read does not show in
        // the digest.
        for (const auto& [name, entry] : entries_) form += textOf(name, entry);
    } else {
        for (const std::string& name : partsOf(record)) form += textOf(name, entries_.at(name));
    }
    Hash::MD5 digest;
    digest.Add(std::span(reinterpret_cast<const uint8_t*>(form.data()), form.size()));
    return toBase64(digest.Finish());
}

std::vector<std::string> WireForm::differences(const std::string& name, ISyncObject& object) {
    Records records;
    // This has to come before the visit: records from earlier calls are put in without fields, so
    // the recorder does not go into them again.
    for (const auto& [record, seen] : seenRecords_) records[record];
    WireRecorder recorder(records, entries_);
    object.sync(recorder);

    std::vector<std::string> found;
    compare(name, recorder.fields, found);
    for (const auto& [record, fields] : records) {
        // Passes over those and marks the new ones. If a first object holds a record and a later
        // one holds it too, the later call compares the later object's own fields but not that
        // record's.
        if (std::exchange(seenRecords_[record], true)) continue;
        compare(record, fields, found);
    }
    return found;
}

void WireForm::compareMembers(const std::string& name, const EnumTable& names,
                              std::vector<std::string>& differences) {
    const bool isData = name == "ItemType"; // sampledata/ItemTypes.csv has its names
    // The insertion marks the enumeration as done, so its differences are told once, however many
    // fields use it.
    if (isData || !seenEnums_.insert(name).second) return;
    std::set<std::string> expected, written;
    for (const std::string& line : enums_[name]) {
        // A line may hold several members, "0 None, 1 Gold", and a comma at its end adds none.
        for (const std::string_view member : split(line, ',')) {
            if (!trim(member).empty()) expected.emplace(trim(member));
        }
    }
    for (const EnumMember& member : names.members())
        written.insert(format("{0} {1}", member.value, member.name));
    for (const std::string& member : expected) {
        // Number and name are compared as one text: if Gold moves from 1 to 2, "1 Gold" is
        // missing, and that is reported rather than "2 Gold" as a new member.
        if (written.contains(member)) continue;
        differences.push_back(
            format("{0} had \"{1}\", and accounts and other programs know it by this number: "
                   "give new members a free one, or the last place",
                   name, member));
        return; // all that follow may be shifted
    }
    std::string added;
    for (const std::string& member : written) {
        // New members are gathered into one message. An enumeration that the files do not describe
        // has all its members here.
        if (!expected.contains(member)) added += (added.empty() ? "" : ", ") + member;
    }
    if (!added.empty())
        differences.push_back(format("enum {0} in messages/wire/enums.txt lacks {1}", name, added));
}

void WireForm::compare(const std::string& name, const std::vector<Field>& written,
                       std::vector<std::string>& differences) {
    const auto found = entries_.find(name);
    if (found == entries_.end()) return differences.push_back(name + " has no fields in messages/wire/");
    const Entry& entry = found->second;
    std::vector<std::string> expected;
    // The fields that all entries of this kind share come first, before the entry's own.
    if (const auto header = headers_.find(entry.kind); header != headers_.end()) expected = header->second;
    expected.insert(expected.end(), entry.fields.begin(), entry.fields.end());

    const std::string nothing = "missing";
    // Goes to the end of the longer list, so a field too many or too few is found as well: with
    // two written and three expected, the third of ours is "missing".
    for (std::size_t i = 0; i < std::max(written.size(), expected.size()); ++i) {
        const std::string& ours = i < written.size() ? written[i].text : nothing;
        const std::string& theirs = i < expected.size() ? expected[i] : nothing;
        if (isSame(ours, theirs)) {
            if (written[i].names) compareMembers(enumOf(theirs), *written[i].names, differences);
            continue;
        }
        differences.push_back(
            format("{0}: its field {1} is {2}, in {3} it is {4}", name, i + 1, ours, entry.file, theirs));
        return; // all that follow are shifted
    }
}

} // namespace game
