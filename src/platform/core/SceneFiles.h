#pragma once

// Called with each mistake in a scene or layout, as "file:line: message". If no function is set, mistakes are logged. The rest of
// the file is loaded in either case.
extern std::function<void(const std::string&)> OnContentProblem;

// Copies an object with its name and descendants. No hook of the copy has been called yet.
std::unique_ptr<SceneObject> Duplicate(const SceneObject& original);
