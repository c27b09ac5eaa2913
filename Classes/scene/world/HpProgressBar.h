#pragma once

#include "engine/node/Node.h"

#include <string>

class CCLabelQJ;
class NineSprite;

/** The soldiers of one side of a battle. It drains to what that side keeps, and then removes itself. */
class HpProgressBar : public Node
{
public:
    /** The type of the attackers' bar; any other is the defenders'. */
    static constexpr const char* attackers = "commander";

    /** It adds itself to the parent. Without soldiers it waits for the numbers of that march's battle. */
    static HpProgressBar* create(Node* parent, int allSoldiers, int deadSoldiers, float seconds, float width,
                                 float height, const Point& position, const std::string& type,
                                 const std::string& marchUuid);
    bool init() override;
    void update(float seconds) override;

private:
    NineSprite* addStrip(const char* picture);
    void playProgressAct();
    void updateBar(float seconds);

    NineSprite* m_bar = nullptr;
    CCLabelQJ* m_label = nullptr;
    float m_time = 0;    // of its life, and then of the drain
    float m_elapsed = 0; // in waiting
    int m_allSoldiers = 0;
    int m_deadSoldiers = 0;
    long long m_startTime = 0; // whole seconds of the device's clock
    long long m_endTime = 0;
    std::string m_type;
    std::string m_uuid;
};
