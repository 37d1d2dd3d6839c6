#pragma once

// Like `Deflate`, but more must follow: several pieces and a last text from `Deflate` decompress to the joined texts.
std::string DeflatePiece(std::string_view bytes);
