#include "runtime/particles/ParticleOptions.h"

#include "runtime/core/numbers.h"
#include "runtime/storage/Xml.h"

namespace {

constexpr int maxParticleCount = 10'000;
constexpr double minLifespan = 0.01;
constexpr double maxNumber = 1e6;

using Options = ParticleOptions;

struct BlendName {
    int code;
    std::string_view name;
};

// In the order of BlendFactor.
constexpr std::array blendNames{
    BlendName{0, "ZERO"},
    BlendName{1, "ONE"},
    BlendName{768, "SOURCE_COLOR"},
    BlendName{769, "ONE_MINUS_SOURCE_COLOR"},
    BlendName{770, "SOURCE_ALPHA"},
    BlendName{771, "ONE_MINUS_SOURCE_ALPHA"},
    BlendName{772, "DESTINATION_ALPHA"},
    BlendName{773, "ONE_MINUS_DESTINATION_ALPHA"},
    BlendName{774, "DESTINATION_COLOR"},
    BlendName{775, "ONE_MINUS_DESTINATION_COLOR"},
};

template <class T>
struct Element {
    const char* name;
    T Options::* field;
};

// In file order. The elements that are not plain numbers go between these lists.
constexpr std::array beforeType{
    Element{"angle", &Options::angle},
    Element{"angleVariance", &Options::angleVariance},
    Element{"duration", &Options::duration},
};
constexpr std::array beforeGravity{
    Element{"finishParticleSize", &Options::finishParticleSize},
    Element{"finishParticleSizeVariance", &Options::finishParticleSizeVariance},
};
constexpr std::array beforePosition{
    Element{"maxRadius", &Options::maxRadius},
    Element{"maxRadiusVariance", &Options::maxRadiusVariance},
    Element{"minRadius", &Options::minRadius},
    Element{"minRadiusVariance", &Options::minRadiusVariance},
    Element{"particleLifeSpan", &Options::lifespan},
    Element{"particleLifespanVariance", &Options::lifespanVariance},
    Element{"radialAcceleration", &Options::radialAcceleration},
    Element{"radialAccelVariance", &Options::radialAccelerationVariance},
    Element{"rotatePerSecond", &Options::rotatePerSecond},
    Element{"rotatePerSecondVariance", &Options::rotatePerSecondVariance},
    Element{"rotationEnd", &Options::rotationEnd},
    Element{"rotationEndVariance", &Options::rotationEndVariance},
    Element{"rotationStart", &Options::rotationStart},
    Element{"rotationStartVariance", &Options::rotationStartVariance},
};
constexpr std::array beforeColors{
    Element{"speed", &Options::speed},
    Element{"speedVariance", &Options::speedVariance},
    Element{"startParticleSize", &Options::startParticleSize},
    Element{"startParticleSizeVariance", &Options::startParticleSizeVariance},
    Element{"tangentialAcceleration", &Options::tangentialAcceleration},
    Element{"tangentialAccelVariance", &Options::tangentialAccelerationVariance},
};
constexpr std::array onlyRead{
    Element{"spawnTime", &Options::spawnTime},
    Element{"fadeInTime", &Options::fadeInTime},
    Element{"fadeOutTime", &Options::fadeOutTime},
};
constexpr std::array positions{
    Element{"sourcePosition", &Options::sourcePosition},
    Element{"sourcePositionVariance", &Options::sourcePositionVariance},
};
constexpr std::array colors{
    Element{"startColor", &Options::startColor},
    Element{"startColorVariance", &Options::startColorVariance},
    Element{"finishColor", &Options::finishColor},
    Element{"finishColorVariance", &Options::finishColorVariance},
};
constexpr std::array flags{
    Element{"tinted", &Options::tinted},
    Element{"premultipliedAlpha", &Options::premultipliedAlpha},
    Element{"excactBounds", &Options::excactBounds},
    Element{"emitAngleAlignedRotation", &Options::emitAngleAlignedRotation},
};
constexpr std::array channels{
    std::pair{"red", &ParticleColor::red},
    std::pair{"green", &ParticleColor::green},
    std::pair{"blue", &ParticleColor::blue},
    std::pair{"alpha", &ParticleColor::alpha},
};

double readNumber(const Xml& element, const char* attribute, double fallback = 0)
{
    return std::clamp(element.number(attribute, fallback), -maxNumber, maxNumber);
}

int readInteger(const Xml& parent, const char* name)
{
    return toInt32(parent.child(name).number("value"));
}

/// Returns true for "true" in any letter case, or a number above 0.
bool readFlag(const Xml& element)
{
    std::string value = element.attribute("value");
    std::ranges::transform(value, value.begin(), [](unsigned char c) { return std::tolower(c); });
    return value == "true" || element.number("value") > 0;
}

BlendFactor blendFactor(const Xml& element, std::string_view file)
{
    const std::string value = element.attribute("value");
    const double code = toNumber(value);
    for (std::size_t i = 0; i < blendNames.size(); ++i)
        if (value == blendNames[i].name || code == blendNames[i].code)
            return BlendFactor(i);
    if (!std::isnan(code))
        throw std::runtime_error("Unknown blend factor " + value + " in " + std::string(file));
    return BlendFactor::zero;
}

class Writer {
public:
    std::string finish() { return "<particleEmitterConfig>\n" + text_ + "</particleEmitterConfig>\n"; }

    void element(std::string_view name, std::string_view attributes)
    {
        text_.append("  <").append(name).append(" ").append(attributes).append("/>\n");
    }

    void value(std::string_view name, std::string_view value)
    {
        element(name, "value=\"" + std::string(value) + "\"");
    }

    void point(std::string_view name, Point point)
    {
        element(name, "x=\"" + decimals(point.x) + "\" y=\"" + decimals(point.y) + "\"");
    }

    void numbers(const Options& options, std::span<const Element<double>> elements)
    {
        for (const auto& [name, field] : elements)
            value(name, decimals(options.*field));
    }

    void color(std::string_view name, const ParticleColor& color)
    {
        std::string attributes;
        for (const auto& [channel, field] : channels)
            attributes +=
                (attributes.empty() ? "" : " ") + (channel + ("=\"" + numberText(color.*field))) + "\"";
        element(name, attributes);
    }

    void text(std::string_view text) { text_ += text; }

    static std::string decimals(double number)
    {
        char text[400];
        return {text, std::size_t(std::snprintf(text, sizeof text, "%.2f", number))};
    }

private:
    std::string text_;
};

}

ParticleOptions ParticleOptions::read(const Xml& description, std::string_view file)
{
    ParticleOptions options;
    const auto readNumbers = [&](std::span<const Element<double>> elements) {
        for (const auto& [name, field] : elements)
            options.*field = readNumber(description.child(name), "value");
    };
    const auto point = [&](const char* name) {
        const Xml element = description.child(name);
        return Point{readNumber(element, "x"), readNumber(element, "y")};
    };
    readNumbers(beforeType);
    readNumbers(beforeGravity);
    readNumbers(beforePosition);
    readNumbers(beforeColors);
    readNumbers(onlyRead);
    options.lifespan = std::max(minLifespan, options.lifespan);
    options.emitterType = readInteger(description, "emitterType");
    options.maxParticles = std::clamp(readInteger(description, "maxParticles"), 0, maxParticleCount);
    options.gravity = point("gravity");
    for (const auto& [name, field] : positions)
        options.*field = point(name);
    for (const auto& [name, field] : colors)
        for (const auto& [channel, value] : channels)
            (options.*field).*value = readNumber(description.child(name), channel, (options.*field).*value);
    for (const auto& [name, field] : flags)
        if (const Xml element = description.child(name))
            options.*field = readFlag(element);
    if (const Xml animation = description.child("animation"))
        options.animation = {readFlag(animation.child("isAnimated")), readInteger(animation, "firstFrame"),
            readInteger(animation, "lastFrame"), readInteger(animation, "loops"),
            readFlag(animation.child("randomStartFrames"))};
    options.blendFuncSource = blendFactor(description.child("blendFuncSource"), file);
    options.blendFuncDestination = blendFactor(description.child("blendFuncDestination"), file);
    return options;
}

std::string ParticleOptions::write() const
{
    const auto bit = [](bool on) { return on ? "1" : "0"; };
    Writer writer;
    writer.numbers(*this, beforeType);
    writer.value("emitterType", Writer::decimals(emitterType));
    writer.value("emitAngleAlignedRotation", bit(emitAngleAlignedRotation));
    writer.value("excactBounds", bit(excactBounds));
    writer.numbers(*this, beforeGravity);
    writer.point("gravity", gravity);
    if (animation.isAnimated || animation.randomStartFrames || animation.firstFrame != 0) {
        writer.text("  <animation>\n");
        writer.value("isAnimated", bit(animation.isAnimated));
        writer.value("firstFrame", Writer::decimals(animation.firstFrame));
        writer.value("lastFrame", Writer::decimals(animation.lastFrame));
        writer.value("loops", Writer::decimals(animation.loops));
        writer.value("randomStartFrames", bit(animation.randomStartFrames));
        writer.text("  </animation>\n");
    }
    writer.value("maxParticles", Writer::decimals(maxParticles));
    writer.numbers(*this, beforePosition);
    for (const auto& [name, field] : positions)
        writer.point(name, this->*field);
    writer.numbers(*this, beforeColors);
    writer.value("tinted", bit(tinted));
    writer.value("premultipliedAlpha", premultipliedAlpha ? "true" : "false");
    for (const auto& [name, field] : colors)
        writer.color(name, this->*field);
    writer.value("blendFuncSource", blendNames[std::size_t(blendFuncSource)].name);
    writer.value("blendFuncDestination", blendNames[std::size_t(blendFuncDestination)].name);
    return writer.finish();
}
