// Cuts MP3 files for players that decode a sound while they play it.
#pragma once

/// About a second of music. Decoded separately and joined, the pieces give the same samples as the whole file. Times are
/// audio frames at SOUND_RATE.
struct Mp3Piece {
    std::uint32_t begin, end; // the bytes to decode, which include some MP3 frames before and after the piece
    std::uint32_t skipped; // what to leave out of the decoded samples before the piece
    std::uint32_t length;
};

struct CutMp3 {
    int channels;
    std::vector<Mp3Piece> pieces;
};

/// Effects stay whole. Leaves out the padding at both ends of the sound. Throws std::runtime_error for the same files as readMp3().
CutMp3 cutMp3(std::string_view bytes);
