#pragma once

#include "engine/node/Node.h"

#include <string>

/** The goal that the tutorial sets between two steps: resources, buildings or soldiers that the player needs.
 */
class TargetGuideDianceController : public Node
{
public:
    // Notices, without an object
    static constexpr const char* reloadTarget = "TargetGuideReload";
    static constexpr const char* updateTargetNum = "TargetGuideUpadteNum";

    /** Lives on the scene's sixth level from its first use there on. */
    static TargetGuideDianceController* getInstance();
    /** The next player has no goal yet. */
    static void purgeData();

    /** `tar` is "build_413000_1_2": the kind, what is counted, how many, and of which level. */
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

private:
    int count() const;
    void forget();
    void playNextGuide(float unused);

    bool m_isWaitingNext = false; // the goal is reached, and the next step waits for its moment
};
