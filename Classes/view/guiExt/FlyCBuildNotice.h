#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

#include <string>

class CCLabelQJ;
class SystemLabel;

/**
 * What the notices of the head-up display have in common that tell of experience and power gained. They stay
 * with it, hidden, until there is something to tell.
 */
class FlyCBuildNotice : public CCAniNode, public LayoutOwner
{
public:
    void removeSelf(RefObject* object);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    bool initNotice(const char* layout);
    /** Lines of 0 stay hidden. */
    void showGains(int exp, int power);
    void showPower(int power);
    /** Sends all notices away that pass by themselves, this one included. */
    static void clearStage();

private:
    void play();
    void onPlayBoom(float seconds);

    Bound<Node> m_expItemNode;
    Bound<Node> m_powerItemNode;
    Bound<Node> m_expNode;
    Bound<Node> m_powerNode;
    Bound<Node> m_particleNode;
    Bound<SystemLabel> m_expName;
    Bound<CCLabelQJ> m_expValue;
    Bound<SystemLabel> m_powerName;
    Bound<CCLabelQJ> m_powerValue;
};
