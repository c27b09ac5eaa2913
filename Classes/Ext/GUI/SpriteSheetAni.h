#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/action/Action.h"
#include "engine/action/Animation.h"
#include "engine/base/ValueArray.h"
#include "engine/base/WeakNode.h"
#include "engine/draw/Sprite.h"

#include <string>

/** Plays the frames "NAME0.png", "NAME1.png" and so on, some times over, and may remove itself then. */
class SpriteSheetAni : public Sprite
{
public:
    static SpriteSheetAni* create(const std::string& aniName, int loop, bool endRemove, int type,
                                  float delayPerUnit, int totalFrame);

    virtual bool getEndRemove() const { return m_endRemove; }
    virtual void setEndRemove(bool remove) { m_endRemove = remove; }
    virtual int getLoop() const { return m_loop; }
    virtual void setLoop(int loop) { m_loop = loop; }
    virtual const std::string& getAniName() const { return m_aniName; }
    virtual void setAniName(const std::string& name) { m_aniName = name; }
    /** The caller's own. */
    virtual int getType() const { return m_type; }
    virtual void setType(int type) { m_type = type; }
    /** A frame stays for 0.3 units. */
    virtual float getDelayPerUnit() const { return m_delayPerUnit; }
    virtual void setDelayPerUnit(float seconds) { m_delayPerUnit = seconds; }
    /** The highest number of a frame. */
    virtual int getTotalFrame() const { return m_totalFrame; }
    virtual void setTotalFrame(int number) { m_totalFrame = number; }
    /** What runs after the animation; null for the usual: removal and callback. */
    virtual ActionInstant* getAnimationEnd() const { return m_animationEnd; }
    virtual void setAnimationEnd(ActionInstant* action) { m_animationEnd = action; }
    virtual Animation* getAnimation() const { return m_animation; }
    virtual void setAnimation(Animation* animation) { m_animation = animation; }
    virtual ValueArray* getArrayAF() const { return m_arrayAF; }
    virtual void setArrayAF(ValueArray* frames) { m_arrayAF = frames; }

    /** Plays these `AnimationFrame`s from now on. */
    void setAF(ValueArray* frames);
    void play(float delay);
    /** Called when the animation ends; the target is not kept. */
    void setCallback(RefObject* target, Handler<> function);
    void onExit() override;

private:
    void build(const ValueArray* frames);
    void buildByName();
    void onAnimationEnd(Node* node);

    std::string m_aniName;
    int m_loop = 1;
    int m_type = 0;
    int m_totalFrame = 0;
    float m_delayPerUnit = 0;
    bool m_endRemove = false;
    CCSafeObject<ActionInstant> m_animationEnd;
    CCSafeObject<Animation> m_animation;
    CCSafeObject<ValueArray> m_arrayAF;
    WeakObject m_target;
    Handler<> m_callback;
};
