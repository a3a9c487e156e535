#include "server/accounts/States.h"

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "sync/SynchronizerMem.h"

namespace game {

namespace {

void read(const Bytes& bytes, void* object, const States::Form& form) {
    SynchronizerMem reader(bytes);
    form.sync(object, reader);
    if (reader.position() != static_cast<int32_t>(bytes.size())) throw FormatException("it is too long");
}

Bytes write(void* object, const States::Form& form) {
    SynchronizerMem writer(1024);
    form.sync(object, writer);
    return writer.getBuffer();
}

} // namespace

void States::announce(const char* subject, const std::type_info& type) {
    static std::map<std::string_view, const std::type_info*> subjects;
    if (*subjects.try_emplace(subject, &type).first->second == type) return;
    throw InvalidOperationException(format("Two subjects of the server are called \"{0}\"", subject));
}

void* States::get(std::string_view subject, const Form& form) {
    asked_ = true;
    Entry& entry = entries_[std::string(subject)];
    if (entry.object) return entry.object.get();
    entry.form = &form;
    entry.object = form.make();
    const Bytes bytes = std::exchange(entry.bytes, {});
    if (bytes.empty() || !form.sync) return entry.object.get();
    try {
        read(bytes, entry.object.get(), form);
    } catch (const std::exception& e) {
        entry.object = form.make();
        setAside(subject, bytes);
        Logger::Exception(e, format("What was saved of \"{0}\" cannot be read and is set aside", subject));
    }
    return entry.object.get();
}

void States::setAside(std::string_view subject, Bytes bytes) {
    int32_t number = 1;
    const auto name = [&] { return format("{0}.damaged{1}", subject, number); };
    while (entries_.contains(name())) ++number;
    entries_[name()].bytes = std::move(bytes);
}

Parts States::save() const {
    Parts parts;
    for (const auto& [subject, entry] : entries_) {
        Bytes bytes = entry.bytes;
        if (entry.object && entry.form->sync) bytes = write(entry.object.get(), *entry.form);
        if (!bytes.empty()) parts.push_back({subject, std::move(bytes)});
    }
    return parts;
}

} // namespace game
