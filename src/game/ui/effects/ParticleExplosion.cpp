#include "game/ui/effects/ParticleExplosion.h"

#include "game/assets/AtlasAsset.h"
#include "runtime/core/angle.h"
#include "runtime/core/numbers.h"
#include "runtime/core/random.h"
#include "runtime/core/time.h"

namespace {

constexpr std::int64_t never = std::numeric_limits<std::int64_t>::max();

int inDegrees(double radians)
{
    return toInt32(radians * 180 / std::numbers::pi);
}

using Burst = ParticleExplosion;

/// Exposes a field as a property. Integer fields truncate the value.
template <auto Field>
constexpr Property<Burst> number{
    [](void* burst) { return double(static_cast<Burst*>(burst)->*Field); }, [](void* burst, double value) {
    auto& field = static_cast<Burst*>(burst)->*Field;
    if constexpr (std::is_same_v<decltype(field), double&>)
        field = value;
    else
        field = toInt32(value);
}};

struct Parameter {
    std::string_view name;
    Property<Burst> value;
};

constexpr std::array parameters{
    Parameter{"minEmitterRadius", number<&Burst::minEmitterRadius>},
    Parameter{"maxEmitterRadius", number<&Burst::maxEmitterRadius>},
    Parameter{"startXAmplitude", number<&Burst::startXAmplitude>},
    Parameter{"startYAmplitude", number<&Burst::startYAmplitude>},
    Parameter{"startAngleMultiplier", number<&Burst::startAngleMultiplier>},
    Parameter{"speed", number<&Burst::speed>},
    Parameter{"randomMultiplier", number<&Burst::randomMultiplier>},
    Parameter{"fastParticlesRatio", number<&Burst::fastParticlesRatio>},
    Parameter{"fastRandomMultiplier", number<&Burst::fastRandomMultiplier>},
    Parameter{"fastRotationRatio", number<&Burst::fastRotationRatio>},
    Parameter{"fastRotationMultiplier", number<&Burst::fastRotationMultiplier>},
    Parameter{"directionAngleShiftAmplitideRandomMultiplier",
        number<&Burst::directionAngleShiftAmplitideRandomMultiplier>},
    Parameter{"startScale", number<&Burst::startScale>},
    Parameter{"startScaleRandomMultiplier", number<&Burst::startScaleRandomMultiplier>},
    Parameter{"scaleSpeed", number<&Burst::scaleSpeed>},
    Parameter{"scaleSpeedRandomAmplitude", number<&Burst::scaleSpeedRandomAmplitude>},
    Parameter{"scaleAcceleration", number<&Burst::scaleAcceleration>},
    Parameter{"startFade", number<&Burst::startFade>},
    Parameter{"startFadeRandomMultiplier", number<&Burst::startFadeRandomMultiplier>},
    Parameter{"skewAplitude", number<&Burst::skewAplitude>},
    Parameter{"skewTweensDelay", number<&Burst::skewTweensDelay>},
    Parameter{"speedAcceleration", number<&Burst::speedAcceleration>},
    Parameter{"speedAccelerationEasingSpeed", number<&Burst::speedAccelerationEasingSpeed>},
    Parameter{"speedAccelerationMin", number<&Burst::speedAccelerationMin>},
    Parameter{"speedAccelerationMax", number<&Burst::speedAccelerationMax>},
    Parameter{"gravityAcceleration", number<&Burst::gravityAcceleration>},
    Parameter{"directionAngleSpeed", number<&Burst::directionAngleSpeed>},
    Parameter{"scaleMin", number<&Burst::scaleMin>},
    Parameter{"scaleMax", number<&Burst::scaleMax>},
    Parameter{"fadeSpeed", number<&Burst::fadeSpeed>},
    Parameter{"lifetime", number<&Burst::lifetime>},
    Parameter{"playMilliseconds", number<&Burst::playMilliseconds>},
    Parameter{"maxParticles", number<&Burst::maxParticles>},
    Parameter{"startParticlesCount", number<&Burst::startParticlesCount>},
    Parameter{"minEmissionTime", number<&Burst::minEmissionTime>},
    Parameter{"emitDirectionAngle", property<&Burst::emitDirectionAngle, &Burst::setEmitDirectionAngle>},
    Parameter{"emitAngleAmplitude", property<&Burst::emitAngleAmplitude, &Burst::setEmitAngleAmplitude>},
    Parameter{"rotationSpeed", property<&Burst::rotationSpeed, &Burst::setRotationSpeed>},
    Parameter{"directionAngleShiftSpeed",
        property<&Burst::directionAngleShiftSpeed, &Burst::setDirectionAngleShiftSpeed>},
    Parameter{"directionAngleShiftAmplitide",
        property<&Burst::directionAngleShiftAmplitide, &Burst::setDirectionAngleShiftAmplitide>},
};

}

ParticleExplosion::ParticleExplosion(AtlasAsset* atlas, std::vector<std::string> textures,
    std::vector<Color> colors, std::uint32_t startParticlesCount)
    : atlasAsset_(atlas), textures_(std::move(textures)), colors_(std::move(colors))
{
    setTouchable(false);
    for (std::uint32_t i = 1; i < startParticlesCount; ++i) {
        particlePool_.push_back(makeParticle());
        launch(*particlePool_.back());
    }
}

ParticleExplosion::ParticleExplosion(
    AtlasAsset* atlas, std::string texture, std::vector<Color> colors, std::uint32_t startParticlesCount)
    : ParticleExplosion(atlas, std::vector{std::move(texture)}, std::move(colors), startParticlesCount)
{
}

void ParticleExplosion::setProperties(const ParticleProperties& properties)
{
    minEmitterRadius = properties.minEmitterRadius;
    maxEmitterRadius = properties.maxEmitterRadius;
    speed = properties.speed;
    scaleSpeed = properties.scaleSpeed;
    rotationSpeed_ = properties.rotationSpeed;
    fadeSpeed = properties.fadeSpeed;
    randomMultiplier = properties.randomMultiplier;
    onlyPositiveDistance = properties.onlyPositiveDistance;
}

void ParticleExplosion::setFineProperties(const ParticleFineProperties& properties)
{
    startScale = properties.startScale;
    startScaleRandomMultiplier = properties.startScaleRandomMultiplier;
    fastParticlesRatio = properties.fastParticlesRatio;
    fastRandomMultiplier = properties.fastRandomMultiplier;
    fastRotationRatio = properties.fastRotationRatio;
    fastRotationMultiplier = properties.fastRotationMultiplier;
    startYAmplitude = properties.startYAmplitude;
    startXAmplitude = properties.startXAmplitude;
}

void ParticleExplosion::setDirectionAngleProperties(const ParticleWobble& wobble)
{
    directionAngleShiftSpeed_ = wobble.speed;
    setDirectionAngleShiftAmplitide(wobble.amplitude);
    directionAngleShiftAmplitideRandomMultiplier = wobble.randomMultiplier;
    directionAngleSpeed = wobble.directionAngleSpeed;
}

void ParticleExplosion::setEmitDirectionAngleProperties(
    double startAngleMultiplier, double emitDirectionAngle, double emitAngleAmplitude)
{
    this->startAngleMultiplier = startAngleMultiplier;
    emitDirectionAngle_ = emitDirectionAngle;
    emitAngleAmplitude_ = emitAngleAmplitude == -1 ? DOUBLE_PI : emitAngleAmplitude;
}

void ParticleExplosion::setFadeProperties(double startFade, double startFadeRandomMultiplier)
{
    this->startFade = startFade;
    this->startFadeRandomMultiplier = startFadeRandomMultiplier;
}

void ParticleExplosion::setAccelerationProperties(double speedAcceleration, double scaleAcceleration)
{
    this->speedAcceleration = speedAcceleration;
    this->scaleAcceleration = scaleAcceleration;
}

void ParticleExplosion::setPlayProperties(std::uint32_t playMilliseconds, std::uint32_t maxParticles,
    std::uint32_t startParticlesCount, std::uint32_t minEmissionTime)
{
    this->playMilliseconds = playMilliseconds;
    this->maxParticles = maxParticles;
    this->startParticlesCount = startParticlesCount;
    this->minEmissionTime = minEmissionTime;
}

const Property<ParticleExplosion>* ParticleExplosion::parameter(std::string_view name)
{
    const auto found = std::ranges::find(parameters, name, &Parameter::name);
    return found == parameters.end() ? nullptr : &found->value;
}

int ParticleExplosion::emitDirectionAngle() const
{
    return inDegrees(emitDirectionAngle_);
}

void ParticleExplosion::setEmitDirectionAngle(int degrees)
{
    emitDirectionAngle_ = radians(degrees);
}

int ParticleExplosion::emitAngleAmplitude() const
{
    return inDegrees(emitAngleAmplitude_);
}

void ParticleExplosion::setEmitAngleAmplitude(int degrees)
{
    emitAngleAmplitude_ = radians(degrees);
}

int ParticleExplosion::rotationSpeed() const
{
    return inDegrees(rotationSpeed_);
}

void ParticleExplosion::setRotationSpeed(int degrees)
{
    rotationSpeed_ = radians(degrees);
}

int ParticleExplosion::directionAngleShiftSpeed() const
{
    return inDegrees(directionAngleShiftSpeed_);
}

void ParticleExplosion::setDirectionAngleShiftSpeed(int degrees)
{
    directionAngleShiftSpeed_ = radians(degrees);
}

int ParticleExplosion::directionAngleShiftAmplitide() const
{
    return inDegrees(directionAngleShiftAmplitide_);
}

void ParticleExplosion::setDirectionAngleShiftAmplitide(int degrees)
{
    directionAngleShiftAmplitide_ = radians(degrees);
}

void ParticleExplosion::play(std::uint32_t playMilliseconds, std::uint32_t maxParticles,
    std::uint32_t startParticlesCount, std::uint32_t minEmissionTime)
{
    setPlayProperties(playMilliseconds, maxParticles, startParticlesCount, minEmissionTime);
    start();
}

void ParticleExplosion::start()
{
    emitFinishTime_ = playMilliseconds == 0 ? never : uptime() + playMilliseconds;
    addEventListener(ENTER_FRAME, {this, &ParticleExplosion::advance});
    for (std::uint32_t i = 1; i < startParticlesCount; ++i)
        emitParticle();
}

bool ParticleExplosion::isPlaying() const
{
    return (maxParticles > 0 || !activeParticles_.empty()) && hasEventListener(ENTER_FRAME);
}

// Particles freeze while off the stage.
void ParticleExplosion::stageChanged(bool shown)
{
    if (!shown)
        removeEventListener(ENTER_FRAME, {this, &ParticleExplosion::advance});
    else if (!activeParticles_.empty())
        addEventListener(ENTER_FRAME, {this, &ParticleExplosion::advance});
}

Ref<MirvoParticleItem> ParticleExplosion::makeParticle() const
{
    if (getMirvoParticleFunction)
        return getMirvoParticleFunction();
    const std::size_t which = textures_.size() == 1 ? 0 : std::size_t(randomIndex(textures_.size()));
    return make<MirvoParticleItem>(atlasAsset_->getTexture(textures_[which]));
}

void ParticleExplosion::emitParticle()
{
    Ref<MirvoParticleItem> particle;
    if (particlePool_.empty()) {
        particle = makeParticle();
    } else {
        particle = std::move(particlePool_.back());
        particlePool_.pop_back();
    }
    launch(*particle);
    addChild<View>(particle);
    activeParticles_.push_back(std::move(particle));
}

void ParticleExplosion::launch(MirvoParticleItem& particle) const
{
    particle.createTime = uptime();
    particle.setScale(startScale + randomDouble() * startScaleRandomMultiplier);
    particle.setRotation(randomDouble() * DOUBLE_PI * startAngleMultiplier);
    particle.setAlpha(startFade + randomDouble() * startFadeRandomMultiplier);
    particle.speedAcceleration = speedAcceleration;
    particle.scaleAcceleration = scaleAcceleration;
    particle.gravityAcceleration = particle.gravityAccelerationValue = particle.valueRatio = 0;

    particle.directionAngle = emitDirectionAngle_ + emitAngleAmplitude_ * (randomDouble() - 0.5);
    if (directionAngleShiftSpeed_ != 0) {
        particle.directionAngleShiftAmplitude =
            directionAngleShiftAmplitide_ + randomDouble() * directionAngleShiftAmplitideRandomMultiplier;
        particle.directionAngleShiftValue = DOUBLE_PI * randomDouble();
    }
    particle.startX = toUint32(startXAmplitude * randomDouble());
    particle.startY = toUint32(startYAmplitude * randomDouble());
    particle.distance =
        minEmitterRadius + std::max(maxEmitterRadius, maxEmitterRadius - minEmitterRadius) * randomDouble();
    particle.setPosition(particle.startX + particle.distance * std::cos(particle.directionAngle),
        particle.startY + particle.distance * std::sin(particle.directionAngle));

    particle.startSkewTweenTime = never;
    if (skewAplitude > 0) {
        particle.skewSpeedX = skewAplitude * (0.5 - randomDouble());
        particle.skewSpeedY = skewAplitude * (0.5 - randomDouble());
        particle.setSkewX(0);
        particle.setSkewY(0);
        particle.startSkewTweenTime = particle.createTime + skewTweensDelay;
    }
    if (!colors_.empty())
        particle.setTint(colors_[std::size_t(randomIndex(colors_.size()))]);
    chooseSpeeds(particle);
}

void ParticleExplosion::chooseSpeeds(MirvoParticleItem& particle) const
{
    const double base = randomDouble() < fastParticlesRatio ? fastRandomMultiplier : 1;
    particle.speed = speed * (base + randomDouble() * randomMultiplier);
    particle.scaleSpeed =
        scaleSpeed * (base + randomDouble() * randomMultiplier) + randomDouble() * scaleSpeedRandomAmplitude;
    const double spin = randomDouble() < fastRotationRatio ? fastRotationMultiplier : 1;
    particle.rotationSpeed = rotationSpeed_ * (spin + randomDouble() * randomMultiplier);
}

void ParticleExplosion::advance()
{
    const std::int64_t now = uptime();
    if (activeParticles_.size() < maxParticles && now < emitFinishTime_
        && now - lastCreateTime_ > minEmissionTime) {
        lastCreateTime_ = now;
        emitParticle();
    }
    if (activeParticles_.empty()) {
        removeEventListener(ENTER_FRAME, {this, &ParticleExplosion::advance});
        dispatchEvent(COMPLETE);
        return;
    }
    for (std::size_t i = activeParticles_.size(); i-- > 0;) {
        MirvoParticleItem& particle = *activeParticles_[i];
        move(particle);
        if (particle.startSkewTweenTime < now) {
            particle.setSkewX(particle.skewX() + particle.skewSpeedX);
            particle.setSkewY(particle.skewY() + particle.skewSpeedY);
        }
        if (!isDead(particle, now))
            continue;
        particle.removeFromParent();
        particlePool_.push_back(std::move(activeParticles_[i]));
        activeParticles_.erase(activeParticles_.begin() + std::ptrdiff_t(i));
    }
}

void ParticleExplosion::move(MirvoParticleItem& particle) const
{
    accelerate(particle);
    particle.distance += particle.speed;
    if (onlyPositiveDistance)
        particle.distance = std::max(0.0, particle.distance);
    particle.directionAngle += directionAngleSpeed;
    if (directionAngleShiftSpeed_ != 0) {
        particle.directionAngleShiftValue += directionAngleShiftSpeed_;
        particle.directionAngleShift =
            particle.directionAngleShiftAmplitude * std::sin(particle.directionAngleShiftValue);
    }
    const double angle = particle.overallDirectionAngle();
    particle.setPosition(particle.startX + particle.distance * std::cos(angle),
        particle.startY + particle.distance * std::sin(angle) + particle.gravityAccelerationValue);
    particle.setRotation(particle.rotation() + particle.rotationSpeed);
    particle.setAlpha(particle.alpha() + fadeSpeed);
    particle.setScale(std::clamp(particle.scale() + particle.scaleSpeed, scaleMin, scaleMax));
}

void ParticleExplosion::accelerate(MirvoParticleItem& particle) const
{
    double& acceleration = particle.speedAcceleration;
    if (speedAccelerationEasingSpeed != 0) {
        particle.valueRatio = std::min(1.0, particle.valueRatio + speedAccelerationEasingSpeed);
        // The acceleration stops changing once it reaches a limit.
        if (acceleration > speedAccelerationMin && acceleration < speedAccelerationMax)
            acceleration = std::clamp(speedAcceleration * (1 - particle.easeInValueRatio()),
                speedAccelerationMin, speedAccelerationMax);
    }
    particle.speed += acceleration;
    if (onlyPositiveSpeed)
        particle.speed = std::max(0.0, particle.speed);
    particle.scaleSpeed += particle.scaleAcceleration;
    if (gravityAcceleration != 0) {
        particle.gravityAcceleration += gravityAcceleration;
        particle.gravityAccelerationValue += particle.gravityAcceleration;
    }
}

bool ParticleExplosion::isDead(const MirvoParticleItem& particle, std::int64_t now) const
{
    return particle.scale() <= 0 || particle.alpha() <= 0 || now - particle.createTime > lifetime
        || (boundsRect && !boundsRect->contains(Point{particle.x(), particle.y()}));
}
