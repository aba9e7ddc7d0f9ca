// How often to draw for a quantity that server or settings name: not so often that a mistake there halts the game.
#pragma once

std::uint32_t drawCount(std::int64_t quantity);
