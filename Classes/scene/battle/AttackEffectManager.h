#pragma once

#include "Ext/CCSafeObject.h"
#include "model/EffectInfo.h"

#include <map>
#include <string>

class Node;

/** Plays an animation beside a soldier for as long as he attacks. */
class AttackEffectManager
{
public:
    static AttackEffectManager* shared();
    virtual ~AttackEffectManager();

    /** In place of the one that plays. Nothing for an unknown name, or a soldier without a parent. */
    void addAttackEffect(Node* soldier, const std::string& name, const std::string& direction, bool flip);
    /** While the soldier still has his parent. */
    void removeAttackEffect(Node* soldier);

private:
    struct Attacker
    {
        CCSafeObject<Node> soldier;
        CCSafeObject<Node> holder; // his sibling, where he stood when he began
    };

    AttackEffectManager();
    void initConfig();
    Node* getEmptyHolder(Node* soldier);

    std::map<std::string, EffectInfo> m_effects; // by name
    std::map<Node*, Attacker> m_attackers;
};
