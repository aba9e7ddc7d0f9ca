#include "SoundShop.h"

#include "Announcer.h"
#include "Recipe.h"
#include "parallel.h"

#include <algorithm>
#include <fstream>
#include <functional>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

using Entries = std::vector<std::pair<std::string, std::string>>;

struct Call {
    std::string name, text;
};

// A line of calls.txt: the sound's name, and what is said. The numbers are not written out there.
std::vector<Call> readCalls(const fs::path& file)
{
    std::vector<Call> calls;
    for (int number = 1; number <= 75; ++number) {
        const std::string digits = (number < 10 ? "0" : "") + std::to_string(number);
        calls.push_back({"number" + digits,
            std::string(1, "BINGO"[(number - 1) / 15]) + ", " + std::to_string(number) + "."});
    }
    std::ifstream in(file);
    for (std::string line; std::getline(in, line);)
        if (const std::size_t space = line.find(' '); space != line.npos && line[0] != '#')
            calls.push_back({line.substr(0, space), line.substr(space + 1)});
    return calls;
}

class SoundShop {
public:
    SoundShop(const fs::path& content, const ServerNames& names, Pack& pack, Report& report)
        : folder_(content / "sounds"), names_(names), pack_(pack), report_(report)
    {
    }

    void make()
    {
        addRecipes();
        addVoices();
        parallel(work_.size(), [this](std::size_t i) {
            try {
                work_[i]();
            } catch (const std::exception& error) {
                report_.error(error.what());
            }
        });
        for (const auto& [name, entries] : voices_)
            pack_.write("sounds/voiceover/" + name + ".zip", zip(entries, false));
    }

private:
    void addRecipes()
    {
        std::vector<std::string> made;
        for (const fs::path& file : filesUnder(folder_, ".snd")) {
            made.push_back(fs::relative(file, folder_).replace_extension());
            work_.push_back([this, name = made.back(), file] { write(name, playRecipe(file)); });
        }
        std::vector<Wanted> wanted = readWanted(folder_ / "wanted.txt", names_);
        for (const Wanted& line : wanted)
            if (std::ranges::find(made, line.name) == made.end()) {
                report_.note("missing sound " + line.name);
                work_.push_back([this, line] { write(line.name, standInSound(line.name, line.number(0))); });
            }
        for (const std::string& name : made)
            if (std::ranges::find(wanted, name, &Wanted::name) == wanted.end())
                report_.note("unknown sound " + name);
    }

    // voices.txt has a pack's name and its speaker on each line.
    void addVoices()
    {
        const std::vector<Call> calls = readCalls(folder_ / "voiceover/calls.txt");
        for (const Wanted& voice : readWanted(folder_ / "voiceover/voices.txt", names_)) {
            if (voices_.contains(voice.name))
                continue;
            if (voice.words.empty())
                throw std::runtime_error(voice.source + ": who speaks?");
            const std::string& speaker = voice.words[0];
            Entries& entries = voices_[voice.name];
            entries.resize(calls.size());
            for (std::size_t i = 0; i < calls.size(); ++i) {
                entries[i].first = calls[i].name + ".mp3";
                work_.push_back([&entry = entries[i], speaker, text = calls[i].text] {
                    entry.second = mp3(speak(speaker, text));
                });
            }
            work_.push_back([this, name = voice.name, speaker] {
                write("voiceover/" + name, speak(speaker, "Hello! I call your numbers. B, 7."));
            });
        }
    }

    void write(const std::string& name, const Sound& sound)
    {
        pack_.write("sounds/" + name + ".mp3", mp3(sound));
    }

    fs::path folder_;
    const ServerNames& names_;
    Pack& pack_;
    Report& report_;
    std::vector<std::function<void()>> work_;
    std::map<std::string, Entries> voices_;
};

}

void makeSounds(const fs::path& content, const ServerNames& names, Pack& pack, Report& report)
{
    SoundShop(content, names, pack, report).make();
}
