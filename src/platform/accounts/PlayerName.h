#pragma once

// A name as others may see it: one line, without what no letter is, and without the marks that change how a text looks.
// Nothing is left of one that is blank.
std::string PlainName(std::string_view name);
