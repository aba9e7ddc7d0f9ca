// Speech synthesis for the announcer voices.
#pragma once
#include "Sound.h"

/// Synthesizes a text with the program flite. `voice` is the name of a flite voice. Throws std::runtime_error if flite
/// fails.
Sound speak(const std::string& voice, const std::string& text);
