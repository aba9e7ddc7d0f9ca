#include "ClipLanguage.h"

#include "Language.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <numbers>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

namespace {

Matrix operator*(const Matrix& m, const Matrix& n)
{
    return {m.a * n.a + m.c * n.b, m.b * n.a + m.d * n.b, m.a * n.c + m.c * n.d, m.b * n.c + m.d * n.d,
        m.a * n.x + m.c * n.y + m.x, m.b * n.x + m.d * n.y + m.y};
}

// "3" or "0:-6 60:8 120:-6": keys at frames. Easing between two keys: smooth, line, hold, in, out, back.
double valueAt(std::string_view keys, double frame, std::string_view ease, double missing)
{
    if (keys.empty())
        return missing;
    if (keys.find(':') == keys.npos)
        return std::stod(std::string(keys));
    std::istringstream in{std::string(keys)};
    double at = 0, value = 0, lastAt = 0, last = 0;
    bool first = true;
    for (char colon; in >> at >> colon >> value; last = value, lastAt = at, first = false) {
        if (at < frame)
            continue;
        if (first || at == frame)
            return value;
        double t = (frame - lastAt) / (at - lastAt);
        if (ease == "hold")
            t = 0;
        else if (ease == "in")
            t = t * t;
        else if (ease == "out")
            t = 1 - (1 - t) * (1 - t);
        else if (ease == "back")
            t = 1 + 2.7 * std::pow(t - 1, 3) + 1.7 * std::pow(t - 1, 2);
        else if (ease != "line")
            t = .5 - .5 * std::cos(t * std::numbers::pi);
        return last + (value - last) * t;
    }
    return last;
}

// "cat/eyes" or "0:cat/eyes 96:cat/eyes_closed": the picture shown from that frame on; "-" shows none.
std::string pictureAt(const std::string& keys, int frame)
{
    if (keys.find(':') == keys.npos)
        return keys;
    std::istringstream in(keys);
    std::string shown = "-", key;
    while (in >> key)
        if (std::stoi(key) <= frame)
            shown = key.substr(key.find(':') + 1);
    return shown;
}

void place(pugi::xml_node parent, const Matrix& space, double alpha, int frame, const Vars& vars,
    BakedClip& clip, const std::function<Joint(const std::string&)>& joint)
{
    for (pugi::xml_node part : parent.children("part")) {
        const auto text = [&](const char* name) { return substitute(part.attribute(name).value(), vars); };
        const std::string ease = text("ease");
        const auto value = [&](const char* name, double missing) {
            return valueAt(text(name), frame, ease, missing);
        };
        double x = 0, y = 0;
        std::istringstream(text("at")) >> x >> y;
        const double turn = value("turn", 0) * std::numbers::pi / 180, scale = value("scale", 1);
        const double sx = scale * value("scaleX", 1), sy = scale * value("scaleY", 1);
        const Matrix own = space
            * Matrix{std::cos(turn) * sx, std::sin(turn) * sx, -std::sin(turn) * sy, std::cos(turn) * sy,
                x + value("x", 0), y + value("y", 0)};
        const double shown = alpha * value("alpha", 1);
        const std::string id = text("id"), picture = pictureAt(text("picture"), frame);
        if (!picture.empty() && picture != "-") {
            auto object = std::ranges::find_if(
                clip.objects, [&](const ClipObject& o) { return o.id == id && o.picture == picture; });
            if (object == clip.objects.end())
                object = clip.objects.insert(object, {id, picture});
            const Joint held = joint(picture);
            clip.frames.back().push_back(
                {int(object - clip.objects.begin()), own * Matrix{1, 0, 0, 1, -held.x, -held.y}, shown});
        }
        place(part, own, shown, frame, vars, clip, joint);
    }
}

}

std::vector<BakedClip> readClips(
    const std::string& file, const std::function<Joint(const std::string&)>& joint)
{
    pugi::xml_document document;
    if (const auto result = document.load_file(file.c_str()); !result)
        throw std::runtime_error(file + ": " + result.description());
    std::vector<BakedClip> clips;
    for (pugi::xml_node node : document.document_element().children("clip")) {
        BakedClip clip;
        clip.name = node.attribute("name").value();
        clip.framesPerSecond = node.attribute("fps").as_double(30);
        std::istringstream(node.attribute("bounds").value()) >> clip.x >> clip.y >> clip.width >> clip.height;
        for (int frame = 0; frame < node.attribute("frames").as_int(1); ++frame) {
            clip.frames.emplace_back();
            place(node, {}, 1, frame, {}, clip, joint);
        }
        clips.push_back(std::move(clip));
    }
    return clips;
}

std::string writeClips(const std::vector<BakedClip>& clips, double scale)
{
    std::string out;
    const auto numbers = [&](std::initializer_list<double> values) {
        for (double value : values) {
            char text[32];
            value = std::round(value * 1000) / 1000;
            out += ' ';
            out.append(text, std::to_chars(text, text + sizeof text, value == 0 ? 0 : value).ptr);
        }
        out += '\n';
    };
    for (const BakedClip& clip : clips) {
        out += "clip " + clip.name;
        numbers({clip.framesPerSecond, double(clip.frames.size()), clip.x * scale, clip.y * scale,
            clip.width * scale, clip.height * scale});
        for (const ClipObject& object : clip.objects)
            out += "object " + object.id + " " + object.picture + "\n";
        for (const auto& frame : clip.frames) {
            out += "frame " + std::to_string(frame.size()) + "\n";
            for (const PlacedPart& part : frame) {
                const Matrix& matrix = part.matrix;
                out += std::to_string(part.object);
                numbers(
                    {matrix.a, matrix.b, matrix.c, matrix.d, matrix.x * scale, matrix.y * scale, part.alpha});
            }
        }
    }
    return out;
}
