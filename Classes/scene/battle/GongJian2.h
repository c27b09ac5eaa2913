#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Handler.h"
#include "engine/base/WeakNode.h"
#include "engine/node/Node.h"

#include <string>

class Sprite;

/** Something that flies or glows for a while, and tells when it is over. */
class BaseSkill : public Node
{
public:
    void setCallback(RefObject* target, Handler<> function);
    void battleCallback();
    /** Takes the node away and tells. */
    virtual void remove();

private:
    WeakObject m_target;
    Handler<> m_function;
};

/** An arrow or a stone in flight. It lives until it lands. */
class GongJian2 : public BaseSkill
{
public:
    static GongJian2* create(Node* batchNode, const Point& from, const Point& to, int kind,
                             const std::string& image);
    bool init() override;
    void removeJian();

    virtual Node* getBatchNode() { return m_batchNode; }
    virtual void setBatchNode(Node* node) { m_batchNode = node; }
    /** Null once it has landed. */
    virtual Sprite* getJian() { return m_jian; }
    virtual void setJian(Sprite* sprite) { m_jian = sprite; }

private:
    Point m_from;
    Point m_to;
    std::string m_image;
    CCSafeObject<Node> m_batchNode;
    CCSafeObject<Sprite> m_jian;
};
