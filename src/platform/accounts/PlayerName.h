#pragma once

// Makes a name safe to show to other players: one line, without invisible characters and without the angle brackets that would
// format the text. A blank name becomes empty.
std::string CleanName(std::string_view name);
