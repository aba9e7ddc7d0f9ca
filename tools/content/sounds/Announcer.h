// The voices that call the balls.
#pragma once
#include "Sound.h"

/// Has the speech program flite say a text. Throws std::runtime_error when it does not answer.
Sound speak(const std::string& voice, const std::string& text);
