#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class CCLabelQJ;
class EditBox;
class HttpClient;
class HttpResponse;
class JsonItem;
class ListView;
class NineSprite;

/** A server of the list in these views. */
struct ServerGroup
{
    explicit ServerGroup(const JsonItem* entry);

    std::string name;
    std::string zone;
    std::string ip;
    int port;
    int id;
};

/** For those who test the game: has the next log-in go to another zone. */
class ChangeServeView : public PopupBaseView, public LayoutOwner
{
public:
    static ChangeServeView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    /** The pictures of a server's button. */
    struct Look
    {
        const char* usual;
        const char* selected;
    };

    bool init() override;
    virtual Look look() const { return {"btn_04grey.png", "btn_04.png"}; }
    /** From the upper edge of the ground; gives the height that is left. */
    virtual float addBoxes(float top);
    virtual void choose(const ServerGroup& server);
    virtual void onChangeClick(RefObject* sender, unsigned event);

    EditBox* addBox(const char* title, int letters, float y);
    const std::vector<ServerGroup>& servers() const { return m_servers; }

    EditBox* m_zoneBox = nullptr; // a child

private:
    void addInfos(float y);
    void addList(float height);
    void setData();
    void onGetServerList(HttpClient* client, HttpResponse* response);
    void setCurServer();

    Bound<NineSprite> m_BG;
    Bound<Node> m_container;
    CCLabelQJ* m_currentServer = nullptr; // a child
    CCSafeObject<ListView> m_list;
    std::vector<ServerGroup> m_servers;
    int m_selected = -1;
};

/** For game masters: goes to another server, also as another player. */
class ChangeServeGMView : public ChangeServeView
{
public:
    static ChangeServeGMView* create();

private:
    Look look() const override { return {"Btn_grey.png", "btn_green3.png"}; }
    float addBoxes(float top) override;
    void choose(const ServerGroup& server) override;
    void onChangeClick(RefObject* sender, unsigned event) override;

    EditBox* m_ipBox = nullptr; // these three are children
    EditBox* m_portBox = nullptr;
    EditBox* m_uidBox = nullptr;
};
