// Everything that the game plays: effects, music, and the packs of the announcers.
#pragma once
#include "Pack.h"
#include "Report.h"
#include "Wanted.h"

/// Makes the MP3 files and voice packs of content/sounds.
void makeSounds(const std::filesystem::path& content, const ServerNames& names, Pack& pack, Report& report);
