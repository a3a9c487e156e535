#pragma once

#include <deque>
#include <optional>

#include "data/csv/CSVLineData.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ValueSynchronizer.h"

namespace game {

// Reads or writes records as lines of a CSV text through their `sync`: each value takes the next cell.
// Neither keys nor the header line steer the cells. An empty cell gives the empty value, whatever the
// record's constructor put there, but leaves an enumeration as it is. An object that a field lacks is written
// as a new one.
//
// A line has no place for team ids, blocks of bytes, sets, dictionaries and lists of objects: these throw
// NotImplementedException.
class CSVLineReaderSync final : public ValueSynchronizer<CSVLineReaderSync> {
public:
    // Reads a whole text, and stands on its first row. `file` is the name that positions show; it must stay.
    CSVLineReaderSync(std::string_view file, CsvParser& csvParser, bool withHeaders);
    // Reads the rest of a single line.
    explicit CSVLineReaderSync(CSVLineReader& reader) : reader_(&reader) {}
    // Writes.
    CSVLineReaderSync() = default;
    CSVLineReaderSync(const CSVLineReaderSync&) = delete;
    CSVLineReaderSync& operator=(const CSVLineReaderSync&) = delete;

    bool reading() const override { return reader_ != nullptr; }
    // Whether there was no further row. Ask before each record.
    bool ended() const { return ended_; }

    // Goes to the next row, or ends the line that is written.
    void NextLine();
    // Takes the next line off the text, none at its end. The line stays until the next call, or as long as
    // this when its record is cloned.
    std::optional<CSVLineData> NextLineData(bool cloneRecords);

    // What was read last, for error reports. Empty when writing.
    std::string_view LastValue() const { return reader_ ? reader_->LastValue() : std::string_view(); }
    std::string position() const { return reader_ ? reader_->ResrcPosition() : std::string(); }

    // Writes one cell that belongs to no field.
    void WriteString(std::string_view v) { writer_.ParseString(v); }
    // The text written so far.
    const std::string& Build() const { return writer_.Build(); }

    using ValueSynchronizer::sync;
    void checkVersion(int32_t) override {}
    void syncteamid(const char* key, uint64_t& value) override;
    void syncbytes(const char* key, List<uint8_t>& value) override;
    void sync(const char* key, ByteSegment& value, bool checkExist) override;

private:
    friend ValueSynchronizer<CSVLineReaderSync>;

    // Kept out of line too: records call it from their own sources.
    template <class T>
    [[gnu::used]] void transfer(const char* key, T& value);
    void syncEnumValue(const char* key, int32_t& value, EnumNames names) override;
    void syncEnumValues(const char* key, List<int32_t>& value, EnumNames names) override;
    void syncObject(const char* key, ObjectField& value) override;
    void syncObjects(const char* key, ObjectList& value) override;
    void syncObjects(const char* key, ObjectMap<int32_t>& value) override;
    void syncObjects(const char* key, ObjectMap<std::string>& value) override;
    void syncInPlace(const char* key, ObjectField& value) override;
    void syncInPlace(const char* key, ObjectList& value) override;
    void syncNullObjects(const char* key, ObjectList& value, int32_t maxCount) override;
    void writeNullObjects(ObjectList& list, int32_t maxCount);

    CSVLineReader* reader_ = nullptr; // its own or the caller's; null when writing
    CSVWriter writer_;

    // For reading a whole text.
    CsvParser* csvParser_ = nullptr;
    std::string_view file_;
    int32_t line_ = -1; // the number of the line taken last
    bool ended_ = false;
    std::deque<CsvParser::Record> clones_;
    std::optional<CSVLineData> header_;
    std::optional<CSVLineData> lineData_;
    std::optional<CSVLineReader> ownReader_;
};

} // namespace game
