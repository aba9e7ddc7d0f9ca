#include "game/logging/SaveHTMLLog.h"

#include "game/GameManager.h"
#include "game/logging/SOSLog.h"
#include "game/logging/SystemInfo.h"
#include "game/models/Player.h"
#include "runtime/core/numbers.h"
#include "runtime/core/time.h"
#include "runtime/device/Device.h"
#include "runtime/device/playerFiles.h"

namespace {

constexpr const char* HEAD = R"(<html>
<head>
<meta charset="utf-8">
<style>
* { font-family: "Courier New"; font-weight: normal; font-size: 12px; margin: 0; padding: 0; }
.item { border-top: 1px dotted #CCCCCC; padding-top: 2px; padding-bottom: 2px; }
.CONFIG { background-color: #99FF99; }
.ERROR { background-color: #FFCCCC; }
.FATAL { background-color: #990000; color: #FFFFFF; }
.WARNING { background-color: #FFEECC; }
.DEBUG { background-color: #DDEEFF; }
.INFO { background-color: #FFFF99; }
.FINER { background-color: #D4FFAA; }
</style>
</head>
<body>
<div style="position: fixed; top: 0; left: 0; width: 100%; background-color: #FFFFFF;">
)";

constexpr const char* SCRIPT = R"(</div>
<script>
for (const box of document.querySelectorAll(".log-checkbox")) {
  box.checked = true;
  box.addEventListener("change", () => {
    for (const line of document.getElementsByClassName(box.id))
      line.style.display = box.checked ? "block" : "none";
  });
}
</script>
<div style="margin-top: 20px;">
)";

// A checkbox that toggles the lines of one CSS class.
struct Box {
    std::string_view id, label;
};

constexpr std::array boxes{Box{"FATAL", "FATAL"}, Box{"ERROR", "ERROR"}, Box{"WARNING", "WARNING"},
    Box{"DEBUG", "DEBUG"}, Box{"INFO", "INFO"}, Box{"LOG", "LOG"}, Box{"FINER", "SOCIAL"}};

std::string escaped(std::string_view text)
{
    std::string safe;
    for (const char character : text)
        if (character == '&')
            safe += "&amp;";
        else if (character == '<')
            safe += "&lt;";
        else if (character == '>')
            safe += "&gt;";
        else
            safe += character;
    return safe;
}

std::string checkBox(const Box& box)
{
    const std::string id(box.id), label(box.label);
    return "<input type=\"checkbox\" id=\"" + id + "\" name=\"" + label
        + "\" class=\"log-checkbox\" value=\"\"><label for=\"" + id + "\">" + label + "</label>\n";
}

std::string entry(const SOSLogItem& item)
{
    const bool plain = item.type == SOSLog::SYSTEM || item.type == SOSLog::TRACE;
    std::string html = "<div class=\"" + std::string(plain ? "LOG" : item.type) + " item\">"
        + numberText(item.time / 1000.) + ":";
    for (const std::string& line : split(item.message, '\n')) {
        const std::size_t indent = std::min(line.find_first_not_of(" \t\r"), line.size());
        html +=
            "<div style=\"margin-left: " + std::to_string(2 * indent) + "em;\">" + escaped(line) + "</div>";
    }
    return html + "</div>\n";
}

/// Returns the end of the page: details of the game, the system and the player.
std::string signature()
{
    const auto boolText = [](bool value) { return value ? "true" : "false"; };
    const std::pair<const char*, std::string> lines[]{
        {"Game version: ", gameManager()->getVersionString()},
        {"Player version: ", device.version},
        {"Player type: ", device.playerType},
        {"Debug player: ", boolText(Device::debug())},
        {"OS: ", device.system},
        {"Browser version: ", SystemInfo::getUserAgentString()},
        {"CPU Architecture: ", device.processor},
        {"ATF capability: ", boolText(SystemInfo::canUseAtfTextures())},
        {"Driver info: ", SystemInfo::getDriverInfo()},
        {"UTC Date: ", SaveHTMLLog::getDateString(true)},
        {"Player id: ", Player::playerId("-")},
    };
    std::string html = "<div>\n";
    for (const auto& [label, value] : lines)
        html += label + escaped(value) + "<br>\n";
    return html + "</div>\n";
}

}

std::string SaveHTMLLog::getHTMLString()
{
    std::string html = HEAD;
    for (const Box& box : boxes)
        html += checkBox(box);
    html += SCRIPT;
    for (const SOSLogItem& item : SOSLog::logMessages())
        html += entry(item);
    return html + signature() + "</div>\n</body>\n</html>\n";
}

std::string SaveHTMLLog::getDateString(bool insertYear)
{
    const std::time_t seconds = wallTime() / 1000;
    std::tm date{};
    gmtime_r(&seconds, &date);
    std::string month(monthName(date.tm_mon));
    month.front() = char(std::tolower(month.front()));
    std::array<char, 48> text{};
    std::snprintf(text.data(), text.size(), "%s-%d_%02d-%02d-%02d", month.c_str(), date.tm_mday, date.tm_hour,
        date.tm_min, date.tm_sec);
    return (insertYear ? std::to_string(date.tm_year + 1900) + "_" : "") + text.data();
}

void SaveHTMLLog::execute()
{
    saveFileAs("bingo_" + getDateString(false) + ".html", getHTMLString());
}
