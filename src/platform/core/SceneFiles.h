#pragma once

// Receives each mistake in a scene or layout as "file:line: message"; if it is not set, the log does. Everything else in the file
// is still loaded.
extern std::function<void(const std::string&)> OnContentProblem;

// Copies an object with its name and descendants. No hook of the copy has been called yet.
std::unique_ptr<SceneObject> Duplicate(const SceneObject& original);
