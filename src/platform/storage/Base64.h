#pragma once

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text); // returns nothing if the text is not valid Base64
