#pragma once

#include "engine/node/Node.h"

#include <string>

/** The goal that the tutorial sets between two steps. */
class TargetGuideDianceController : public Node
{
public:
    // Notices, without an object
    static constexpr const char* reloadTarget = "TargetGuideReload";
    static constexpr const char* updateTargetNum = "TargetGuideUpadteNum";

    static TargetGuideDianceController* getInstance();
    void setTargetGuide(std::string stepId, std::string tar, std::string tarNext, std::string tarGo,
                        std::string tarTxt);
    void updateNum();
    void onGoToTarget();
    /** True when a saved goal was taken up again. */
    bool startTarget();

    std::string m_tarType;
    std::string m_tarId;
    int m_needNum = 0;
    int m_needLevel = 0;
    int m_curNum = -1;
    std::string m_guideId; // the step that set the goal; empty without one
    std::string m_tarNext;
    std::string m_tarGo; // a building type
    std::string m_tarTxt;
};
