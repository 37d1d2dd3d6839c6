// Things after their number, in right English: "1 run", "2 runs", "3 MATCHES".
#pragma once

std::string OneOrMany(int number, std::string_view thing); // the word alone
std::string Counted(int number, std::string_view thing);
