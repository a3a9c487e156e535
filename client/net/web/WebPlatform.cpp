/*
 * Gathers the address and parameters of a request and joins them into a query string.
 */
#include "client/net/web/WebPlatform.h"

#include "core/text/HttpUtility.h"

namespace game::WebPlatform {

Request Request::Build(std::string_view baseUrl, std::string_view url) {
    Request request;
    request.callUrl.append(baseUrl).append(url);
    return request;
}

Request& Request::insertParam(const std::string& key, const FormatArg& value) {
    // Values are escaped on entry, so getParameterForGet appends them as they stand; escaping
    // there again would turn the % of each escape into %25.
    requestDatas[key] = HttpUtility::UrlEncode(toText(value));
    return *this;
}

std::string Request::getParameterForGet() const {
    std::string parameters;
    for (const auto& [name, value] : requestDatas) {
        parameters.append(parameters.empty() ? "?" : "&").append(name).append("=").append(value);
    }
    return parameters;
}

} // namespace game::WebPlatform
