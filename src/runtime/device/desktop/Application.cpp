#include "runtime/device/Application.h"

#include <SDL.h>

bool Application::allowsFullScreen()
{
    return true;
}

// Asks the window, because the player can also leave full screen through the window manager.
bool Application::isFullScreen() const
{
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    return window ? SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN : fullScreen_;
}

void Application::setFullScreen(bool full)
{
    fullScreen_ = full;
    if (SDL_Window* window = SDL_GL_GetCurrentWindow())
        SDL_SetWindowFullscreen(window, full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}
