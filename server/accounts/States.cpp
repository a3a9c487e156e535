#include "server/accounts/States.h"

#include <utility>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"

namespace game {

void States::announce(const char* subject, const std::type_info& type) {
    static std::map<std::string_view, const std::type_info*> subjects;
    if (*subjects.try_emplace(subject, &type).first->second == type) return;
    throw InvalidOperationException(format("Two subjects of the server are called \"{0}\"", subject));
}

void* States::get(std::string_view subject, const Form& form) {
    Entry& entry = entries_[std::string(subject)];
    entry.isAsked = true;
    if (entry.object) return entry.object.get();
    entry.form = &form;
    entry.object = form.make();
    if (entry.row.empty() || !form.sync) return entry.object.get();
    try {
        Row::read(entry.row, [&](ISynchronizer& s) { form.sync(entry.object.get(), s); });
    } catch (const std::exception& e) {
        entry.object = form.make();
        setAside(subject, std::exchange(entry.row, {}));
        Logger::Exception(e, format("What was saved of \"{0}\" cannot be read and is set aside", subject));
    }
    return entry.object.get();
}

void States::setAside(std::string_view subject, const Bytes& row) {
    int32_t number = 1;
    const auto name = [&] { return format("{0}.damaged{1}", subject, number); };
    while (entries_.contains(name())) ++number;
    Entry& aside = entries_[name()];
    aside.row = row;
    aside.isAsked = true;
}

void States::save(bool all, const std::function<void(const std::string&, const Bytes&)>& write) {
    for (auto& [subject, entry] : entries_) {
        if (!entry.isAsked && !all) continue;
        const auto sync = [&](ISynchronizer& s) { entry.form->sync(entry.object.get(), s); };
        const bool hasChanged = entry.object ? entry.form->sync && Row::write(entry.row, sync)
                                             : std::exchange(entry.isAsked, false); // set aside
        if ((hasChanged || all) && !entry.row.empty()) write(subject, entry.row);
    }
}

void States::rest() {
    for (auto& [subject, entry] : entries_) entry.isAsked = false;
}

void States::forgetSaved() {
    std::erase_if(entries_, [](const auto& each) { return !each.second.object || each.second.form->sync; });
}

} // namespace game
