// Tells the mouse from fingers.
#pragma once

/// The mouse's touch id. Fingers have others.
inline constexpr int mouseId = 0;
