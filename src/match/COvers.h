#pragma once

struct COvers {
    int16_t m_NumberOfOver = 0, m_PowerPlayOver = 0;
};
