#include "runtime/net/HttpBody.h"

#include "runtime/core/random.h"

namespace {

// Quotes and line breaks would end the header value.
std::string quoted(std::string_view name)
{
    std::string text = "\"";
    for (const char c : name)
        text += c == '"' ? "%22" : c == '\r' ? "%0D" : c == '\n' ? "%0A" : std::string(1, c);
    return text + '"';
}

}

HttpBody jsonBody(std::string text)
{
    return {"application/json", std::move(text)};
}

HttpForm::HttpForm()
{
    for (int i = 0; i < 24; ++i)
        boundary_ += char('0' + randomIndex(10));
}

HttpForm& HttpForm::add(std::string_view name, std::string_view value)
{
    return addPart("name=" + quoted(name), value);
}

HttpForm& HttpForm::addFile(
    std::string_view name, std::string_view fileName, std::string_view type, std::string_view bytes)
{
    return addPart(
        "name=" + quoted(name) + "; filename=" + quoted(fileName) + "\r\nContent-Type: " + std::string(type),
        bytes);
}

HttpForm& HttpForm::addPart(const std::string& headers, std::string_view bytes)
{
    bytes_ += "--" + boundary_ + "\r\nContent-Disposition: form-data; " + headers + "\r\n\r\n";
    bytes_.append(bytes) += "\r\n";
    return *this;
}

HttpBody HttpForm::body() const
{
    return {"multipart/form-data; boundary=" + boundary_, bytes_ + "--" + boundary_ + "--\r\n"};
}
