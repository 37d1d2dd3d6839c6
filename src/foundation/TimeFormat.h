#pragma once

struct TimeFormat {
    float m_Seconds = 0, m_Minutes = 0, m_Hour = 0;
};
