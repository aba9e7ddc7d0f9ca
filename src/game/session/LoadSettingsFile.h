// Downloads the settings file from one web server. LoadSettings tries several servers.
#pragma once
#include "game/core/CommandBase.h"
#include "runtime/net/HttpRequest.h"

class LoadSettingsFile : public CommandBase {
public:
    /// `staticHost` is the URL of the file's folder and must end in a slash.
    explicit LoadSettingsFile(std::string staticHost) : staticHost_(std::move(staticHost)) { }

    /// The file's contents, once the command has finished.
    const std::string& data() const { return data_; }
    /// A readable description of the error, once the command has failed.
    const std::string& errorMessage() const { return errorMessage_; }

protected:
    void startExecution() override;
    void stopInternal() override;

private:
    void onAnswer(HttpAnswer& answer);

    std::string staticHost_;
    std::string data_, errorMessage_;
    Ref<HttpRequest> request_;
};
