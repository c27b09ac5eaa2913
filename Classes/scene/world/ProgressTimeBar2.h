#pragma once

#include "engine/node/Node.h"

#include <string>

class SystemLabel;

/** A countdown that stands by itself. It hides at zero. */
class ProgressTimeBar2 : public Node
{
public:
    /** The type "goldSoldier" lies on a plate. */
    static ProgressTimeBar2* create(double seconds, const std::string& type);
    bool init() override;

private:
    void addBarBack();
    void updateTime(float seconds);

    double m_leftTime = 0;
    SystemLabel* m_label = nullptr;
    std::string m_type;
};
