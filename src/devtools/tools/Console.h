// A line to type commands into, and buttons for those without words: the developers' way to change a running match.
#pragma once
#include <deque>

class Console {
public:
    using Words = std::vector<std::string>; // of the line; the first is the command
    static Console& Context();
    void AddInterpreter(std::string word, std::string help, std::function<void(const Words&)> handler);
    void AddCommand(std::string label, std::function<void()> handler);
    void Submit(std::string line); // every command of that word, in capitals or not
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
    std::deque<std::string> Output; // the last lines

private:
    Console();
};
