// Bodies for HTTP POST requests.
#pragma once

struct HttpBody {
    std::string type; // such as "application/json"
    std::string bytes;
};

HttpBody jsonBody(std::string text);

/// Builds a multipart form: HttpForm().add("caption", text).addFile("source", ...).body()
class HttpForm {
public:
    HttpForm();

    HttpForm& add(std::string_view name, std::string_view value);
    HttpForm& addFile(
        std::string_view name, std::string_view fileName, std::string_view type, std::string_view bytes);
    HttpBody body() const;

private:
    HttpForm& addPart(const std::string& headers, std::string_view bytes);

    std::string boundary_;
    std::string bytes_;
};
