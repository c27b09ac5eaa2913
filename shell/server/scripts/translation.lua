-- The local web server's translator answers nested lists: [[["translation","text"]],,"language",,,,]

local function escape(text)
    return (text:gsub("[^%w]", function(letter) return ("%%%02X"):format(letter:byte()) end))
end

local function unquote(text)
    return (text:gsub("\\(.)", {n = "\n", t = "\t", ['"'] = '"', ["\\"] = "\\", ["/"] = "/"}))
end

function getTranslateLink(folder, text, language, attempt)
    return "game", "http://translator.example/translate", "to=" .. language .. "&text=" .. escape(text), "post"
end

function praseTranslateMsg(folder, reply)
    local quoted = '"(.*)"'
    local translated, source, language = reply:match('^%[%[%[' .. quoted .. ',' .. quoted .. '%]%],,' .. quoted .. ',')
    if not translated then return "", "", "" end
    return unquote(translated), language, unquote(source)
end
