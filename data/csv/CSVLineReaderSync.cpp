/*
 * Carries a record's fields between memory and the cells of CSV lines, in one order for both
 * directions. The fields arrive one by one at transfer or one of the sync methods, and reader_
 * decides the direction: when set, the next cell is read into the field; when null, the field goes
 * to writer_. For a whole text, NextLine takes a line from the parser and builds a fresh reader on
 * it, so it has to run between records, and ended() then tells whether there was a row. As
 * position alone matches cells to fields, an absent object must still fill its cells.
 */
#include "data/csv/CSVLineReaderSync.h"

#include "core/generic/Type.h"
#include "core/ids/GridPos.h"
#include "core/log/Logger.h"
#include "core/time/DateTimeOffset.h"
#include "core/time/DateTimeText.h"

namespace game {

namespace {

// The date in UTC, to the last tick where it has parts of a second.
std::string dateText(const DateTimeOffset& date) {
    // The default date becomes an empty cell, and readDate gives the default date for a text that
    // it cannot parse.
    if (date == DateTimeOffset()) return {};
    const int64_t fraction = date.utcTicks() % DateTimeOffset::ticksPerSecond;
    const std::string text = date.toUtc().text("yyyy-MM-dd HH:mm:ss");
    // Seven digits with leading zeros keep the place value: 2500 ticks become ".0002500", where a
    // bare ".2500" would mean a quarter of a second.
    return fraction == 0 ? text : text + format(".{0:D7}", fraction);
}

// Parses as UTC to match what dateText writes, then moves the date to local time. A text that is
// no date gives the default date and does not throw.
DateTimeOffset readDate(std::string_view text) {
    const std::optional<DateTimeOffset> date = parseDateTime(text, DateTimeKind::Utc);
    return date ? date->toLocal() : DateTimeOffset();
}

// The cell that each kind of value takes from a line or puts into one.
struct Cell {
    CSVLineReader* from; // null when writing
    CSVWriter& to;

    // The void cast gives both arms of the conditional the same type. No default is passed, so the
    // assignment replaces the old value even when the cell is empty.
    void visit(bool& v) { from ? void(v = from->ParseBool()) : to.ParseBool(v); }
    void visit(uint8_t& v) { from ? void(v = from->ParseByte()) : to.ParseByte(v); }
    void visit(uint16_t& v) { from ? void(v = from->ParseUShort()) : to.ParseUShort(v); }
    void visit(int32_t& v) { from ? void(v = from->ParseInt()) : to.ParseInt(v); }
    void visit(uint32_t& v) { from ? void(v = from->ParseUInt()) : to.ParseUInt(v); }
    void visit(int64_t& v) { from ? void(v = from->ParseLong()) : to.ParseLong(v); }
    void visit(uint64_t& v) { from ? void(v = from->ParseULong()) : to.ParseULong(v); }
    void visit(float& v) { from ? void(v = from->ParseFloat()) : to.ParseFloat(v); }
    void visit(Text& v) { from ? void(v = from->ParseString()) : to.ParseString(v); }
    void visit(TexturePath& v) { from ? void(v = from->ParseTexture()) : to.ParseTexture(v); }
    void visit(ResourcePath& v) { from ? void(v = from->ParseResource()) : to.ParseResource(v); }
    void visit(RaceType& v) { from ? void(v = from->ParseRaceType()) : to.ParseRaceType(v); }
    void visit(Tuple2& v) { from ? void(v = from->ParseTuple2()) : to.ParseTuple2(v); }
    void visit(Vector3& v) { from ? void(v = from->ParseVector3()) : to.ParseVector3(v); }
    void visit(Maybe<Vec3>& v) { from ? void(v = from->ParseVec3()) : to.ParseVec3(v); }
    void visit(List<bool>& v) { from ? void(v = from->ParseBoolList()) : to.ParseBoolList(v); }
    void visit(List<uint8_t>& v) { from ? void(v = from->ParseByteList()) : to.ParseByteList(v); }
    void visit(List<int32_t>& v) { from ? void(v = from->ParseIntList()) : to.ParseIntList(v); }
    void visit(List<int64_t>& v) { from ? void(v = from->ParseLongList()) : to.ParseLongList(v); }
    void visit(List<uint64_t>& v) { from ? void(v = from->ParseULongList()) : to.ParseULongList(v); }
    void visit(List<float>& v) { from ? void(v = from->ParseFloatList()) : to.ParseFloatList(v); }
    void visit(List<std::string>& v) { from ? void(v = from->ParseStrList()) : to.ParseStrList(v); }
    void visit(List<RaceType>& v) { from ? void(v = from->ParseRaceList()) : to.ParseRaceList(v); }
    // Goes through the 32-bit calls, so only -128 to 127 survive reading: 200 wraps to -56.
    void visit(int8_t& v) { from ? void(v = static_cast<int8_t>(from->ParseInt())) : to.ParseInt(v); }
    // Passes through float both ways, which leaves about seven significant digits.
    void visit(double& v) { from ? void(v = from->ParseFloat()) : to.ParseFloat(static_cast<float>(v)); }
    void visit(DateTimeOffset& v) { from ? void(v = readDate(from->Next())) : to.ParseString(dateText(v)); }
    void visit(GridPos& v) { from ? void(v = readCell(from->ParseIntList())) : to.ParseTuple2({v.X, v.Y}); }

    // These lists are never absent.
    void visit(List<Vector3>& v) { from ? void(v = readVectors<Vector3>()) : to.ParseVector3List(v); }
    void visit(List<Vec3>& v) { from ? void(v = readVectors<Vec3>()) : to.ParseVec3List(v); }

    // Sets and dictionaries.
    template <class T>
    void visit(Maybe<T>&) {
        // A Maybe without an overload of its own above ends here, since a non-template is
        // preferred when both match equally.
        throw NotImplementedException();
    }

private:
    // Takes a list because ParseTuple2 would make (7, 7) of a single "7"; here anything but two
    // numbers gives the default position.
    static GridPos readCell(const List<int32_t>& numbers) {
        return numbers.size() == 2 ? GridPos{numbers[0], numbers[1]} : GridPos();
    }
    template <class Vector>
    std::vector<Vector> readVectors() {
        return CSVLineReader::inThrees<Vector>(from->ParseFloatList());
    }
};

} // namespace

CSVLineReaderSync::CSVLineReaderSync(std::string_view file, CsvParser& csvParser, bool withHeaders)
    : csvParser_(&csvParser), file_(file) {
    // Cloned because header_ has to outlast the later ParseLine calls: the reader of each row gets
    // a pointer to it.
    if (withHeaders) header_ = NextLineData(true);
    NextLine();
}

std::optional<CSVLineData> CSVLineReaderSync::NextLineData(bool cloneRecords) {
    if (!csvParser_) throw InvalidOperationException("There is no text to take a line from");
    ++line_;
    const CsvParser::Record* record = csvParser_->ParseLine();
    ended_ = record == nullptr;
    if (ended_) return {};
    // A deque does not move its elements when it grows at the end, so lines handed out earlier
    // keep their clones.
    return CSVLineData(file_, cloneRecords ? clones_.emplace_back(*record) : *record, line_);
}

void CSVLineReaderSync::NextLine() {
    // Both are tested because the constructor comes here with a parser but no reader yet. With a
    // caller's reader there is no parser, and NextLineData throws.
    if (!reader_ && !csvParser_) return writer_.NextLine();
    // Stands in past the end of the text: it has no cells, so reading a record there gives
    // defaults. Static, so that it outlives the line made from it.
    static const CsvParser::Record noCells;
    lineData_ = NextLineData(false).value_or(CSVLineData(file_, noCells, line_));
    // lineData_ is set first because the reader keeps a reference to it. That reference member
    // also rules out assignment, so the reader is built anew in place.
    reader_ = &ownReader_.emplace(header_ ? &*header_ : nullptr, *lineData_);
}

template <class T>
void CSVLineReaderSync::transfer(const char*, T& value) {
    Cell{reader_, writer_}.visit(value);
}

void CSVLineReaderSync::syncEnumValue(const char*, int32_t& value, EnumNames names) {
    if (reading()) {
        value = reader_->ParseEnum(value, names());
    } else {
        writer_.ParseString(names().name(value));
    }
}

void CSVLineReaderSync::syncEnumValues(const char*, List<int32_t>& value, EnumNames names) {
    if (reading()) {
        // No default goes in here, so unlike a single enumeration, the old list is replaced even
        // when the cell is empty.
        value = reader_->ParseEnumList(';', names());
    } else {
        writer_.ParseEnumList(value, names());
    }
}

void CSVLineReaderSync::syncObject(const char*, ObjectField& value) {
    if (reading()) {
        value.create(*this);
    } else if (value.present()) {
        value.visit(*this);
    } else {
        // A new object still puts out its cells. Without them, the fields that follow would slip
        // into earlier columns.
        value.visitNew(*this);
    }
}

void CSVLineReaderSync::syncInPlace(const char*, ObjectField& value) {
    value.visit(*this);
}

void CSVLineReaderSync::syncNullObjects(const char*, ObjectList& value, int32_t maxCount) {
    if (!reading()) return writeNullObjects(value, maxCount);
    value.reset(maxCount > 0);
    // All maxCount objects are read before the first one is tested, so that the fields after the
    // list start at their own cells.
    for (int32_t i = 0; i < maxCount; ++i) value.addFrom(*this);
    if (maxCount > 0 && !value.elementPresent(0)) value.reset(false);
}

void CSVLineReaderSync::writeNullObjects(ObjectList& list, int32_t maxCount) {
    // Puts out exactly maxCount objects: a list of 2 with a maxCount of 3 gets one null object at
    // the end, and a list of 5 loses its last two.
    for (int32_t i = 0; i < maxCount; ++i) {
        if (i < static_cast<int32_t>(list.size())) {
            list.visit(i, *this);
            continue;
        }
        const std::unique_ptr<ISyncObjectNullObject> none = list.newNullObject();
        // An object that does not count as null is only reported. Its cells are still written, to
        // keep the columns in place.
        if (!none->isNull()) Logger::Error("new T() is not nullobj " + Type::named(typeid(*none)).name);
        none->sync(*this);
    }
}

void CSVLineReaderSync::syncteamid(const char*, uint64_t&) {
    throw NotImplementedException();
}
void CSVLineReaderSync::syncbytes(const char*, List<uint8_t>&) {
    throw NotImplementedException();
}
void CSVLineReaderSync::sync(const char*, ByteSegment&, bool) {
    throw NotImplementedException();
}
void CSVLineReaderSync::syncObjects(const char*, ObjectList&) {
    throw NotImplementedException();
}
void CSVLineReaderSync::syncObjects(const char*, ObjectMap<int32_t>&) {
    throw NotImplementedException();
}
void CSVLineReaderSync::syncObjects(const char*, ObjectMap<std::string>&) {
    throw NotImplementedException();
}
void CSVLineReaderSync::syncInPlace(const char*, ObjectList&) {
    throw NotImplementedException();
}

} // namespace game
