#pragma once

// Gets "file:line: what is wrong" for content that cannot be read; without it the log does. The rest of the content loads.
extern std::function<void(const std::string&)> ContentProblem;

std::unique_ptr<SceneObject> Duplicate(const SceneObject& original); // with its name, not awake yet
