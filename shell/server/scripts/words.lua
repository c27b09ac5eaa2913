local english = {
    buy = "Get more", collect = "Collect", refresh = "Pay 50 gold for other goods?",
    tips = "Bring what the merchants ask for, and take what they offer.", rewards = "Rewards", close = "Close",
    left = "%s left", more = "Contents", gift = "Gift"
}
local french = {
    buy = "En obtenir", collect = "Collecter", refresh = "Payer 50 pièces d'or pour d'autres marchandises ?",
    tips = "Apportez ce que les marchands demandent, et prenez ce qu'ils offrent.", rewards = "Récompenses",
    close = "Fermer", left = "Encore %s", more = "Contenu", gift = "Offrir"
}

function word(name)
    return (LuaController:getLanguage() == "fr" and french or english)[name]
end
