#pragma once

#include "Ext/QJMarchSkeletonNode.h"

/** The black knight; in dragon mode, the dragon that flies out of the city. */
class QJVudovideNode : public QJMarchSkeletonNode
{
public:
    /** One that is not interactive takes no touches. */
    static QJVudovideNode* create(MarchInfo& march, int nonInteractive);

    /** Null when the files are missing. */
    QJSkeletonAnimation* setSpineState(const std::string& name, int state, int direction, bool loop,
                                       CallAction* callback, int loopCount, int dragonMode);
    const std::string& getSkeName() const { return m_skeName; }

    static std::string getJsonPath(const std::string& name);
    static std::string getAtlasPath();
    static bool isSkeExit(const std::string& name);
    static bool isSkeTextureExit();
    // Dragons are downloaded; "" when they are not there yet.
    static std::string getDragonJsonPath(const std::string& name);
    static std::string getDragonAtlasPath(const std::string& name);
    /** False only when the dragons are there, and this one isn't among them. */
    static bool isDragonSkeExit(const std::string& name);

    // Volleys of arrows at the target of the march
    void onStartCityAttack();
    void onStopCityAttack();
    void cityAttack(float seconds);
    void playAttackAnimation();

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    QJVudovideNode(MarchInfo& march, bool interactive)
        : QJMarchSkeletonNode(march), m_interactive(interactive)
    {
    }

    bool m_interactive;
    std::string m_skeName;
};
