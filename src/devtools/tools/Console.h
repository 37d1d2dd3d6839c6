// The developers' console: typed commands and buttons that change a running match.
#pragma once
#include <deque>

class Console {
public:
    using Words = std::vector<std::string>; // the words of a typed line; the first is the command
    static Console& Context();
    void AddInterpreter(std::string word, std::string help, std::function<void(const Words&)> handler);
    void AddCommand(std::string label, std::function<void()> handler);
    void Submit(std::string line); // runs every command with this name, in upper or lower case
    void Write(std::string line);

    struct Interpreter {
        std::string Word, Help;
        std::function<void(const Words&)> Handler;
    };
    struct Command {
        std::string Label;
        std::function<void()> Handler;
    };
    std::vector<Interpreter> Interpreters;
    std::vector<Command> Commands;
    std::deque<std::string> Output; // the last 200 lines

private:
    Console();
};
