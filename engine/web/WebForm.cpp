/*
 * Collects the fields of a form and turns them into the body of a POST request. Adding only
 * appends to one list, so fields go out in the order they were added, duplicates included. When
 * the request is made, a flag picks one of two writers for that list, and the matching
 * Content-Type is set beside the body.
 */
#include "engine/web/WebForm.h"

#include <random>
#include <utility>

#include "core/text/HttpUtility.h"
#include "core/text/TextUtil.h"

namespace game {

namespace {

// A name between quotation marks in the header of a part.
std::string quoted(std::string text) {
    // No replacement contains a sign that is still to be replaced, so the order is free. A raw
    // quotation mark would end the name early and a raw line break would end the header: a"b
    // becomes "a%22b".
    for (const auto& [sign, escaped] :
         {std::pair("\"", "%22"), std::pair("\r", "%0D"), std::pair("\n", "%0A")}) {
        text = replaceAll(text, sign, escaped);
    }
    return '"' + text + '"';
}

// Nobody can guess it, so no field can hold it.
std::string makeBoundary() {
    std::random_device source;
    std::string boundary = "part";
    for (int i = 0; i < 4; ++i) boundary += "-" + std::to_string(source());
    return boundary;
}

} // namespace

WebForm& WebForm::add(std::string key, std::string value) {
    fields_.push_back({std::move(key), std::move(value)});
    return *this;
}

WebForm& WebForm::addFile(std::string key, std::string fileName, std::string type, std::string bytes) {
    fields_.push_back({std::move(key), std::move(bytes), std::move(fileName), std::move(type)});
    // Stays set, so texts added before or after the file go out as parts too.
    isInParts_ = true;
    return *this;
}

WebRequest WebForm::post(std::string url) const {
    WebRequest request{.url = std::move(url), .method = "POST"};
    if (isInParts_) {
        // The header and the body must carry the same boundary, so it is made once for each
        // request.
        const std::string boundary = makeBoundary();
        request.headers["Content-Type"] = "multipart/form-data; boundary=" + boundary;
        request.body = parts(boundary);
    } else {
        request.headers["Content-Type"] = "application/x-www-form-urlencoded";
        request.body = encoded();
    }
    return request;
}

std::string WebForm::encoded() const {
    std::string text;
    for (const Field& field : fields_) {
        // Even a field with empty key and value adds "=", so the text is empty only before the
        // first field.
        if (!text.empty()) text += '&';
        text += HttpUtility::UrlEncode(field.key) + "=" + HttpUtility::UrlEncode(field.value);
    }
    return text;
}

std::string WebForm::parts(std::string_view boundary) const {
    std::string text;
    for (const Field& field : fields_) {
        text.append("--").append(boundary);
        text += "\r\nContent-Disposition: form-data; name=" + quoted(field.key);
        // A non-empty type is what marks a field as a file here.
        if (!field.type.empty()) {
            text += "; filename=" + quoted(field.fileName) + "\r\nContent-Type: " + field.type;
        }
        // The empty line ends the part's headers; the value follows as it is, without escaping.
        text += "\r\n\r\n" + field.value + "\r\n";
    }
    // The two extra hyphens mark the end of the body. Without fields this line is all there is.
    return text.append("--").append(boundary).append("--\r\n");
}

} // namespace game
