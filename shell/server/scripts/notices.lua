-- A chat message that rolls over the top of the screen: one banner for the scene, a lower one for popups.

function addChatNotice(notice, folder, seconds)
    local container = LuaController:getInstance():getChatNoticeContainer()
    local width, height = container:getParent():getContentSize()
    for tag, top in pairs({[99999] = 250, [99998] = 130}) do
        local banner = LayoutReader:load("ccbi/ChatNoticeLuaCell")
        banner:getLabel("m_text"):setString(notice.msg)
        banner:setPosition((width - 640) / 2, height - top)
        container:addChild(banner, 1, tag)
    end
    return seconds
end
