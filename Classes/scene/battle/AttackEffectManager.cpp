/*
 * Plays attack effects just above a soldier. The effects are read from a table when the manager is
 * made and kept by name; a soldier with an effect has a holder node beside it, found again through
 * m_attackers. addAttackEffect puts a new clip into the holder, and removeAttackEffect takes the
 * holder away and forgets the soldier.
 */
#include "scene/battle/AttackEffectManager.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/QBMovieClip.h"
#include "engine/base/Log.h"

AttackEffectManager* AttackEffectManager::shared()
{
    static auto* instance = new AttackEffectManager;
    return instance;
}

AttackEffectManager::AttackEffectManager()
{
    LOG_INFO("new AttackEffectManager");
    initConfig();
}

AttackEffectManager::~AttackEffectManager() = default;

void AttackEffectManager::initConfig()
{
    const std::string path = "local/soldier_effect.xml";
    CCRapidXMLParser* table = CCRapidXMLParser::parseWithFile(path, path);
    const ValueDict* items = table->getGroupByKey("soldier_effect");
    for (int id = 1000; id < 10000; ++id)
    {
        ValueDict* item = items->getDict(std::to_string(id));
        // The ids must follow each other without a gap: with 1000, 1001 and 1003, reading stops at
        // 1002. An item without a name is passed over, and of two equal names the first stays.
        if (!item)
            break;
        if (const std::string name = item->getText("name"); !name.empty())
            m_effects.emplace(name, EffectInfo(item));
    }
    table->release();
}

Node* AttackEffectManager::getEmptyHolder(Node* soldier)
{
    Attacker& attacker = m_attackers[soldier];
    if (attacker.holder)
    {
        // The old clip goes first, so a soldier has one effect at most.
        attacker.holder->removeAllChildren();
        return attacker.holder;
    }
    attacker.soldier = soldier;
    attacker.holder = CCLoadSprite::createSprite("nothing1.png");
    attacker.holder->setAnchorPoint(Point(0.5f, 0.5f));
    attacker.holder->setPosition(soldier->getPosition());
    // The holder is the soldier's sibling, so the soldier must have a parent; addAttackEffect
    // checks that.
    soldier->getParent()->addChild(attacker.holder);
    return attacker.holder;
}

void AttackEffectManager::addAttackEffect(Node* soldier, const std::string& name,
                                          const std::string& direction, bool flip)
{
    const auto found = m_effects.find(name);
    if (!soldier || !soldier->getParent() || found == m_effects.end())
        return;
    const EffectInfo& effect = found->second;
    Node* holder = getEmptyHolder(soldier);
    holder->setZOrder(soldier->getZOrder() + 1);

    std::string frames = effect.effect_attack;
    // Only the first %s is replaced: "hit_%s" with "N" gives "hit_N". A name without one stays as
    // it is.
    if (const size_t place = frames.find("%s"); place != std::string::npos)
        frames.replace(place, 2, direction);
    QBMovieClip* clip = QBMovieClip::create();
    clip->setFlipX(flip);
    clip->setScale(effect.scale);
    clip->setAnimFrames(frames, 0, 24);
    clip->setAnchorPoint(Point(0.5f, 0.5f));
    clip->setPosition(effect.getOffset(direction, flip));
    clip->play();
    holder->addChild(clip);
}

void AttackEffectManager::removeAttackEffect(Node* soldier)
{
    if (!soldier || !soldier->getParent())
        return;
    // Empty for a soldier without an effect. Call this before the soldier leaves its parent, or
    // the check above returns first.
    if (const auto attacker = m_attackers.extract(soldier))
        attacker.mapped().holder->removeFromParent();
}
