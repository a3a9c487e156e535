/*
 * Turns missing objects and early exits into automatic reports. Any report sets completed_, so
 * Dispose(), which the destructor calls too, adds nothing after it.
 */
#include "client/app/reports/ErrorLineChecker.h"

#include "client/app/reports/ErrorReportModule.h"
#include "core/text/Format.h"

namespace game {

ErrorLineChecker::ErrorLineChecker(std::string classname, std::string method, std::string argument)
    : subject_(std::move(classname) + "." + std::move(method) + " " + std::move(argument)) {}

void ErrorLineChecker::Check(const std::string& name, const void* obj) {
    if (!obj) report("obj is null: " + name);
}

void ErrorLineChecker::Dispose() {
    // A block left after Check(3) without Complete() reports checkpoint 3; 0 means it passed none.
    if (!completed_) report(format("unhandled exception  checkpoint : {0}", checkPoint_));
}

void ErrorLineChecker::report(const std::string& desc) {
    ErrorReportModule::ReportAuto(subject_, desc);
    completed_ = true;
}

} // namespace game
