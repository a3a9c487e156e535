/*
 * Cuts CSV text into fields inside the text's own buffer, so that a record is a list of views and
 * no field is copied elsewhere. ParseLine reads one character at a time and hands it to one of
 * three steps: a field that has no text yet, one that has some, or one inside quotes. Each step
 * stores at valueEnd_, which never passes at_, since a stored character has been read before.
 * endField makes the view and begins the next field at at_.
 */
#include "data/csv/CsvParser.h"

#include <cstring>
#include <utility>

namespace game {

// The pointers are set from content_, not from the argument, which has been moved from by then.
// This relies on content_ being declared before them, and at_ before the other three.
CsvParser::CsvParser(std::string content, std::string_view delimiters, char qualifier,
                     bool useBraceAsQualifier)
    : content_(std::move(content)),
      qualifier_(qualifier),
      useBraceAsQualifier_(useBraceAsQualifier),
      at_(content_.data()),
      end_(at_ + content_.size()),
      value_(at_),
      valueEnd_(at_) {
    for (const char c : delimiters) delimiters_[static_cast<uint8_t>(c)] = true;
}

// Up to the brace that closes the first one. Those in quotes are part of a text.
static std::size_t bracedLength(std::string_view text) {
    // Text starts with '{'. For {"a":"}"},5 the brace at index 6 is quoted and passed over, the
    // one at 8 brings depth to 0, and the result is 9. Without a closing brace it is the whole
    // rest of the text.
    int32_t depth = 0;
    bool quoted = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (quoted && text[i] == '\\') {
            ++i;
        } else if (text[i] == '"') {
            quoted = !quoted;
        } else if (!quoted && text[i] == '{') {
            ++depth;
        } else if (!quoted && text[i] == '}' && --depth == 0) {
            return i + 1;
        }
    }
    return text.size();
}

void CsvParser::Dispose() {
    record_.clear();
    content_ = std::string();
    // With at_ equal to end_, a later ParseLine returns null. Fields handed out earlier pointed
    // into the old text and must not be used any more.
    at_ = end_ = value_ = valueEnd_ = content_.data();
}

const CsvParser::Record* CsvParser::ParseLine() {
    record_.clear();
    closer_ = 0;
    value_ = valueEnd_ = at_;
    while (at_ != end_) {
        // Inside quotes a line end is not looked for, so it becomes part of the value.
        if (!closer_ && takeLineEnd()) {
            // A field is still open after a delimiter: "a," gives two fields, the second empty. A
            // blank line gives none.
            if (!record_.empty() || valueEnd_ != value_) endField();
            return &record_;
        }
        const char c = *at_++;
        if (closer_) {
            continueProtected(c);
        } else if (valueEnd_ == value_) {
            beginField(c);
        } else {
            continueField(c);
        }
    }
    if (!record_.empty() || valueEnd_ != value_) endField();
    return record_.empty() ? nullptr : &record_;
}

bool CsvParser::takeLineEnd() {
    if (*at_ == '\n') {
        ++at_;
        return true;
    }
    // A carriage return alone ends no line. The check against end_ comes before the look at the
    // character after it.
    if (*at_ != '\r' || at_ + 1 == end_ || at_[1] != '\n') return false;
    at_ += 2;
    return true;
}

void CsvParser::beginField(char c) {
    if (c == qualifier_) {
        closer_ = qualifier_;
    } else if (c == '{' && useBraceAsQualifier_) {
        const std::size_t length = bracedLength({at_ - 1, end_});
        // Blanks skipped before the brace leave valueEnd_ behind at_ - 1, so the ranges may
        // overlap, which memcpy does not allow.
        std::memmove(valueEnd_, at_ - 1, length);
        valueEnd_ += length;
        // One less, because the brace itself has already been read.
        at_ += length - 1;
    } else if (IsDelimiter(c)) {
        // Asked before blanks, so that a tab used as delimiter ends the field instead of being
        // skipped.
        endField();
    } else if (const std::size_t blank = blankLength({at_ - 1, end_})) {
        at_ += blank - 1;
    } else {
        store(c);
    }
}

void CsvParser::continueField(char c) {
    if (IsDelimiter(c)) {
        endField();
    } else {
        store(c);
    }
}

void CsvParser::continueProtected(char c) {
    if (c != closer_) {
        // A doubled quote stands for one: "a""b" gives a"b. After a single one the field goes on
        // unprotected up to the next delimiter, so "ab"c gives abc.
        store(c);
    } else if (at_ != end_ && *at_ == qualifier_) {
        store(c);
        ++at_;
    } else {
        closer_ = 0;
    }
}

void CsvParser::endField() {
    record_.emplace_back(value_, valueEnd_);
    value_ = valueEnd_ = at_;
}

std::size_t CsvParser::blankLength(std::string_view text) {
    static constexpr std::string_view blanks[] = {
        " ",      "\t",     "\n",     "\v",     "\f",     "\r",     "\xC2\x85", "\u00A0", "\u1680",
        "\u2000", "\u2001", "\u2002", "\u2003", "\u2004", "\u2005", "\u2006",   "\u2007", "\u2008",
        "\u2009", "\u200A", "\u2028", "\u2029", "\u202F", "\u205F", "\u3000"};
    // Quick way out for printable ASCII. Bytes from 0x80 go on to the table whether char is signed
    // or not.
    if (text.empty() || (text[0] > ' ' && text[0] <= '~')) return 0;
    for (const std::string_view blank : blanks) {
        if (text.starts_with(blank)) return blank.size();
    }
    return 0;
}

} // namespace game
