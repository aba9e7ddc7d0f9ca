#include "ClipLanguage.h"

#include "Expression.h"
#include "XmlFile.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <filesystem>
#include <map>
#include <numbers>
#include <sstream>
#include <utility>

namespace {

Matrix operator*(const Matrix& m, const Matrix& n)
{
    return {m.a * n.a + m.c * n.b, m.b * n.a + m.d * n.b, m.a * n.c + m.c * n.d, m.b * n.c + m.d * n.d,
        m.a * n.x + m.c * n.y + m.x, m.b * n.x + m.d * n.y + m.y};
}

double eased(double t, std::string_view ease)
{
    if (ease == "hold")
        return 0;
    if (ease == "line")
        return t;
    if (ease == "in")
        return t * t;
    if (ease == "out")
        return 1 - (1 - t) * (1 - t);
    if (ease == "back")
        return 1 + 2.7 * std::pow(t - 1, 3) + 1.7 * std::pow(t - 1, 2);
    return .5 - .5 * std::cos(t * std::numbers::pi);
}

double readNumber(const std::string& text)
{
    double value = 0;
    if (std::from_chars(text.data(), text.data() + text.size(), value).ptr != text.data() + text.size()
        || text.empty())
        throw std::runtime_error("not a number: '" + text + "'");
    return value;
}

// Key frames: a constant such as "3", or frame:value pairs such as "0:-6 60:8 120:-6".
template <class Value>
using Keys = std::vector<std::pair<double, Value>>;

template <class Value, class Read>
Keys<Value> readKeys(const std::string& text, Read read)
{
    Keys<Value> keys;
    std::istringstream in(text);
    for (std::string key; in >> key;) {
        const std::size_t colon = key.find(':');
        const double frame = colon == key.npos ? 0 : readNumber(key.substr(0, colon));
        if (!keys.empty() && frame <= keys.back().first)
            throw std::runtime_error("frames are not in ascending order in '" + text + "'");
        keys.emplace_back(frame, read(colon == key.npos ? key : key.substr(colon + 1)));
    }
    return keys;
}

double valueAt(const Keys<double>& keys, double frame, std::string_view ease, double missing)
{
    if (keys.empty())
        return missing;
    const auto next = std::ranges::upper_bound(keys, frame, {}, &std::pair<double, double>::first);
    if (next == keys.begin())
        return next->second;
    const auto [from, value] = next[-1];
    if (next == keys.end())
        return value;
    return value + (next->second - value) * eased((frame - from) / (next->first - from), ease);
}

// An animated part with its children. `through` is the id of the part that masks it.
struct Limb {
    std::string id, clip, through, ease;
    bool mask = false;
    double x = 0, y = 0;
    Keys<std::string> pictures; // "-" hides the part
    std::map<std::string, Keys<double>, std::less<>> motion; // x y turn scale scaleX scaleY alpha
    std::vector<Limb> limbs;

    double value(const char* name, double frame, double missing) const
    {
        const auto keys = motion.find(std::string_view(name));
        return keys == motion.end() ? missing : valueAt(keys->second, frame, ease, missing);
    }

    std::string contentAt(double frame) const
    {
        if (!clip.empty())
            return "clip:" + clip;
        std::string shown;
        for (const auto& [from, picture] : pictures)
            if (from <= frame)
                shown = picture == "-" ? "" : picture;
        return shown;
    }
};

class Reader {
public:
    Reader(const std::string& file, const std::function<Pivot(const std::string&)>& pivotOf)
        : file_(file)
        , rigFolder_(std::filesystem::path(file).parent_path().parent_path() / "shared")
        , pivotOf_(pivotOf)
    {
        readClips(file_.root(), {});
    }

    std::vector<BakedClip> clips;

private:
    // Calls body(element, vars) for each child, expanding <each>, <let> and <if>.
    template <class Body>
    void forChildren(pugi::xml_node node, const Vars& vars, Body body)
    {
        for (pugi::xml_node child : node.children()) {
            if (child.type() != pugi::node_element)
                continue;
            try {
                if (isScope(child.name()))
                    forScope(child, vars, [&](const Vars& inner) { forChildren(child, inner, body); });
                else
                    body(child, vars);
            } catch (const SourceError&) {
                throw;
            } catch (const std::exception& error) {
                throw SourceError(fileOf(child).place(child) + ": " + error.what());
            }
        }
    }

    const XmlFile& fileOf(pugi::xml_node node) const
    {
        for (const auto& [name, rig] : rigs_)
            if (rig.has(node))
                return rig;
        return file_;
    }

    void readClips(pugi::xml_node root, const Vars& outer)
    {
        forChildren(root, outer, [&](pugi::xml_node node, const Vars& vars) {
            if (std::string_view(node.name()) != "clip")
                throw std::runtime_error("expected a <clip>");
            const auto text = [&](const char* name) {
                return substitute(node.attribute(name).value(), vars);
            };
            BakedClip clip;
            clip.name = text("name");
            clip.framesPerSecond = readNumber(text("fps"));
            std::istringstream bounds(text("bounds"));
            if (!(bounds >> clip.x >> clip.y >> clip.width >> clip.height))
                throw std::runtime_error("the bounds are missing");
            clip.frames.resize(std::size_t(readNumber(text("frames"))));
            std::vector<Limb> limbs;
            readLimbs(node, vars, limbs, &clip);
            for (std::size_t frame = 0; frame < clip.frames.size(); ++frame) {
                place(limbs, {}, 1, int(frame), clip);
                assignMasks(limbs, int(frame), clip);
            }
            clips.push_back(std::move(clip));
        });
    }

    void readLimbs(pugi::xml_node parent, const Vars& outer, std::vector<Limb>& out, BakedClip* clip)
    {
        forChildren(parent, outer, [&](pugi::xml_node node, const Vars& vars) {
            const std::string_view kind = node.name();
            const auto text = [&](const char* name) {
                return substitute(node.attribute(name).value(), vars);
            };
            if (clip && kind == "sequence")
                clip->marks.push_back("sequence " + text("name") + " " + text("first") + " " + text("last"));
            else if (clip && kind == "event")
                clip->marks.push_back("event " + text("frame") + " " + text("name") + " " + text("data"));
            else if (kind == "part")
                out.push_back(readLimb(node, vars));
            else if (kind == "slot" && rigCall_)
                fillSlot(text("name"), out);
            else if (std::isupper(static_cast<unsigned char>(kind.front())))
                useRig(node, vars, out);
            else
                throw std::runtime_error("unexpected <" + std::string(kind) + ">");
        });
    }

    // <Cat tilt="0:-4 20:3"/> stands for the parts in shared/Cat.rig, whose root element holds the default settings.
    void useRig(pugi::xml_node call, const Vars& vars, std::vector<Limb>& out)
    {
        const std::string name = call.name();
        if (rigCall_)
            throw std::runtime_error("a rig cannot use another rig");
        const pugi::xml_node rig =
            rigs_.try_emplace(name, (rigFolder_ / (name + ".rig")).string()).first->second.root();
        Vars settings;
        for (pugi::xml_attribute setting : rig.attributes())
            settings[setting.name()] = setting.value();
        for (pugi::xml_attribute given : call.attributes()) {
            if (!settings.contains(given.name()))
                throw std::runtime_error("<" + name + "> has no setting '" + given.name() + "'");
            settings[given.name()] = substitute(given.value(), vars);
        }
        for (pugi::xml_node child : call.children()) {
            if (!rig.find_node([&](pugi::xml_node node) {
                return std::string_view(node.name()) == "slot"
                    && std::string_view(node.attribute("name").value()) == child.name();
            }))
                throw std::runtime_error("<" + name + "> has no slot '" + child.name() + "'");
        }
        const RigCall current{call, vars};
        rigCall_ = &current;
        readLimbs(rig, settings, out, nullptr);
        rigCall_ = nullptr;
    }

    // <slot name="head"/> in a rig shows what its caller put between <head> and </head>.
    void fillSlot(const std::string& name, std::vector<Limb>& out)
    {
        const RigCall* call = std::exchange(rigCall_, nullptr);
        readLimbs(call->node.child(name.c_str()), call->vars, out, nullptr);
        rigCall_ = call;
    }

    Limb readLimb(pugi::xml_node node, const Vars& vars)
    {
        Limb limb;
        for (pugi::xml_attribute attribute : node.attributes()) {
            const std::string name = attribute.name(), text = substitute(attribute.value(), vars);
            if (name == "id")
                limb.id = text;
            else if (name == "clip")
                limb.clip = text;
            else if (name == "through")
                limb.through = text;
            else if (name == "ease")
                limb.ease = text;
            else if (name == "mask")
                limb.mask = text == "1";
            else if (name == "picture")
                limb.pictures = readKeys<std::string>(text, [](std::string picture) { return picture; });
            else if (name == "at")
                std::istringstream(text) >> limb.x >> limb.y;
            else if (std::ranges::find(motions, name) != std::end(motions))
                limb.motion[name] = readKeys<double>(text, readNumber);
            else
                throw std::runtime_error("a part has no '" + name + "'");
        }
        readLimbs(node, vars, limb.limbs, nullptr);
        return limb;
    }

    void place(const std::vector<Limb>& limbs, const Matrix& space, double alpha, int frame, BakedClip& clip)
    {
        for (const Limb& limb : limbs) {
            const double turn = limb.value("turn", frame, 0) * std::numbers::pi / 180,
                         scale = limb.value("scale", frame, 1),
                         scaleX = scale * limb.value("scaleX", frame, 1),
                         scaleY = scale * limb.value("scaleY", frame, 1);
            const Matrix own = space
                * Matrix{std::cos(turn) * scaleX, std::sin(turn) * scaleX, -std::sin(turn) * scaleY,
                    std::cos(turn) * scaleY, limb.x + limb.value("x", frame, 0),
                    limb.y + limb.value("y", frame, 0)};
            const double shown = alpha * limb.value("alpha", frame, 1);
            const std::string content = limb.contentAt(frame);
            if (!content.empty() && shown > 0 && scaleX != 0 && scaleY != 0) {
                const Pivot pivot = limb.clip.empty() ? pivotOf_(content) : Pivot{0, 0};
                clip.frames[std::size_t(frame)].push_back({objectOf(clip, {limb.id, content, limb.mask}),
                    own * Matrix{1, 0, 0, 1, -pivot.x, -pivot.y}, shown});
            }
            place(limb.limbs, own, shown, frame, clip);
        }
    }

    static int objectOf(BakedClip& clip, const ClipObject& required)
    {
        auto object = std::ranges::find(clip.objects, required);
        if (object == clip.objects.end())
            object = clip.objects.insert(object, required);
        return int(object - clip.objects.begin());
    }

    static void assignMasks(const std::vector<Limb>& limbs, int frame, BakedClip& clip)
    {
        auto& parts = clip.frames[std::size_t(frame)];
        for (const Limb& limb : limbs) {
            assignMasks(limb.limbs, frame, clip);
            if (limb.through.empty())
                continue;
            const auto id = [&](const PlacedPart& part) { return clip.objects[std::size_t(part.object)].id; };
            const auto mask = std::ranges::find(parts, limb.through, id);
            if (mask == parts.end() || !clip.objects[std::size_t(mask->object)].mask)
                throw std::runtime_error("no mask '" + limb.through + "' on frame " + std::to_string(frame));
            for (PlacedPart& part : parts)
                if (id(part) == limb.id)
                    part.mask = mask->object;
        }
    }

    static constexpr const char* motions[] = {"x", "y", "turn", "scale", "scaleX", "scaleY", "alpha"};

    struct RigCall {
        pugi::xml_node node;
        const Vars& vars;
    };

    XmlFile file_;
    std::filesystem::path rigFolder_;
    std::map<std::string, XmlFile> rigs_;
    const RigCall* rigCall_ = nullptr;
    const std::function<Pivot(const std::string&)>& pivotOf_;
};

void writeFrame(std::string& out, const std::vector<PlacedPart>& frame, double scale)
{
    out += "frame " + std::to_string(frame.size()) + "\n";
    for (const PlacedPart& part : frame) {
        const Matrix& matrix = part.matrix;
        out += std::to_string(part.object);
        for (double value :
            {matrix.a, matrix.b, matrix.c, matrix.d, matrix.x * scale, matrix.y * scale, part.alpha})
            out += " " + numberText(value);
        if (part.mask >= 0)
            out += " " + std::to_string(part.mask);
        out += "\n";
    }
}

}

std::vector<BakedClip> readClips(
    const std::string& file, const std::function<Pivot(const std::string&)>& pivotOf)
{
    return std::move(Reader(file, pivotOf).clips);
}

std::string writeClips(const std::vector<BakedClip>& clips, double scale)
{
    std::string out;
    for (const BakedClip& clip : clips) {
        out += "clip " + clip.name;
        for (double value : {clip.framesPerSecond, double(clip.frames.size()), clip.x * scale, clip.y * scale,
                 clip.width * scale, clip.height * scale})
            out += " " + numberText(value);
        out += "\n";
        for (const ClipObject& object : clip.objects)
            out += "object " + object.id + " " + object.content + (object.mask ? " mask" : "") + "\n";
        for (const std::string& mark : clip.marks)
            out += mark + "\n";
        for (const auto& frame : clip.frames)
            writeFrame(out, frame, scale);
    }
    return out;
}
