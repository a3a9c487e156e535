/*
 * Gives the Setter template its reading, writing, display and synchronizing. The methods are the
 * same for each kind and leave the differences to overloads of readCell, writeCell and display, so
 * a new kind needs one of each and an instantiation at the end.
 */
#include "data/skills/levels/Setters.h"

#include "core/text/Format.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game::Setters {

namespace {

// Stores the number and then tells whether it sets anything, so a cell can't set a field to 0.
bool readCell(CSVLineReader& reader, float& value) {
    return (value = reader.ParseFloat()) != 0;
}
bool readCell(CSVLineReader& reader, int32_t& value) {
    return (value = reader.ParseInt()) != 0;
}
// Asks whether a list is there, not whether it has entries, so an empty list still replaces the
// skill's own.
bool readCell(CSVLineReader& reader, List<float>& value) {
    return (value = reader.ParseFloatList()).present();
}
bool readCell(CSVLineReader& reader, Amount& value) {
    return (value = reader.ParseAmount()).val != 0;
}

void writeCell(CSVWriter& writer, float value) {
    writer.ParseFloat(value);
}
void writeCell(CSVWriter& writer, int32_t value) {
    writer.ParseInt(value);
}
void writeCell(CSVWriter& writer, const List<float>& value) {
    if (value.present() && value.empty()) return writer.ParseRaw(";"); // an empty cell would set nothing
    writer.ParseFloatList(value);
}
void writeCell(CSVWriter& writer, const Amount& value) {
    writer.ParseAmount(value);
}

std::string display(float value) {
    return format("{0:0.0}", value);
}
std::string display(int32_t value) {
    return toText(value);
}
std::string display(const List<float>& value) {
    // Shows only how many entries there are: three timings give 3.
    return toText(value.size());
}
std::string display(const Amount& value) {
    return value.ToString();
}

} // namespace

template <class T>
bool Setter<T>::read(CSVLineReader& reader) {
    return readCell(reader, value);
}

template <class T>
void Setter<T>::write(CSVWriter& writer) const {
    writeCell(writer, value);
}

template <class T>
std::string Setter<T>::dispvalue() const {
    return display(value);
}

template <class T>
void Setter<T>::doSync(ISynchronizer& s) {
    s.sync("value", value);
}

// The method bodies are in this file, so the kinds are instantiated here to match the extern
// declarations in the header.
template class Setter<float>;
template class Setter<int32_t>;
template class Setter<List<float>>;
template class Setter<Amount>;

} // namespace game::Setters
