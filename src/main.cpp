#include "platform/application/Application.h"

int main(int count, char** words) { return Application::Run(count, words); }
