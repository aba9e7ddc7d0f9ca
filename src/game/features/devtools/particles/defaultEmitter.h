// The default emitter settings of "custom_ff_particles", one of the particle editor's types of effect.
#pragma once

// The parser ignores FinishParticleSizeVariance because of its capital F, so that variance is 0. Correcting the name
// would change how the effect looks.
inline constexpr const char* DEFAULT_EMITTER = R"(<particleEmitterConfig>
  <sourcePosition x="0" y="0"/>
  <sourcePositionVariance x="0" y="0"/>
  <speed value="30"/>
  <speedVariance value="10"/>
  <particleLifeSpan value="2"/>
  <particleLifespanVariance value="1.9"/>
  <angle value="360"/>
  <angleVariance value="360"/>
  <gravity x="0" y="0"/>
  <radialAcceleration value="5.88"/>
  <tangentialAcceleration value="0"/>
  <radialAccelVariance value="0"/>
  <tangentialAccelVariance value="0"/>
  <startColor red="1" green="1" blue="1" alpha="1"/>
  <startColorVariance red="0" green="0" blue="0" alpha="0"/>
  <finishColor red="1" green="1" blue="1" alpha="1"/>
  <finishColorVariance red="0" green="0" blue="0" alpha="0"/>
  <maxParticles value="44.34"/>
  <startParticleSize value="30.36"/>
  <startParticleSizeVariance value="3.26"/>
  <finishParticleSize value="10"/>
  <FinishParticleSizeVariance value="5"/>
  <duration value="0.2"/>
  <emitterType value="0"/>
  <maxRadius value="100"/>
  <maxRadiusVariance value="0"/>
  <minRadius value="0"/>
  <minRadiusVariance value="0"/>
  <rotatePerSecond value="0"/>
  <rotatePerSecondVariance value="0"/>
  <blendFuncSource value="1"/>
  <blendFuncDestination value="771"/>
  <rotationStart value="0"/>
  <rotationStartVariance value="0"/>
  <rotationEnd value="0"/>
  <rotationEndVariance value="0"/>
</particleEmitterConfig>)";
