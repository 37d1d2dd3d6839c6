// Appends a value to a JSON text that is put together from several parts.
#pragma once

struct TypeInfo;
void AppendJsonAs(const TypeInfo& type, const void* value, std::string& text);
