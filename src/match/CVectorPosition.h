#pragma once

struct CVectorPosition { // a position as it is stored in saves
    float m_Position_X = 0, m_Position_Y = 0, m_Position_Z = 0;
    void setData(float x, float y, float z) { *this = {x, y, z}; }
};
