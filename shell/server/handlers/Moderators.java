package server.handlers;

import java.time.Duration;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** The moderators of all kingdoms, whom players write to, and the gold of those who are one. */
public final class Moderators extends Feature
{
    private static final int SENIOR = 4; // a "gmFlag"
    private static final int MODERATOR = 2;
    private static final int MOST_A_DAY = 3;

    private Doc content;
    private long lastGold;
    private int named;

    @Override
    protected void register()
    {
        onNewPlayer(() -> content = data("settings").doc("moderation"));
        on("modlang.list.get", params -> Doc.of("langlist", content.list("moderators").stream()
                                                                .map(moderator -> moderator.text("lang")).distinct()
                                                                .map(lang -> Doc.of("lang", lang)).toList()));
        on("mod.choose", params -> found(content.find("moderators", "lang", params.text("lang")))
                                       .pick("uid", "name", "lang"));
        on("mod.get.gold.info", params -> goldInfo());
        on("mod.get.gold", params -> {
            requireModerator();
            require(now() >= lastGold + interval());
            lastGold = now();
            grant(Goods.gold(content.integer("gold")));
            return Doc.of("gold", gold());
        });
        on("mod.search.user", params -> {
            requireSenior();
            Doc player = found(content.find("players", "name", params.text("name")));
            require(player.integer("serverId") == params.integer("serverId"));
            return player;
        });
        on("mod.search.mod", params -> {
            requireSenior();
            return Doc.of("result", content.list("moderators").stream()
                                        .filter(moderator -> moderator.integer("serverId") == params.integer("serverId"))
                                        .toList());
        });
        on("mod.set", this::name);
        onNewDay(() -> named = 0);
    }

    private void requireModerator()
    {
        require(List.of(MODERATOR, SENIOR, 5).contains(user().integer("gmFlag")));
    }

    private void requireSenior()
    {
        require(user().integer("gmFlag") == SENIOR);
    }

    private long interval()
    {
        return Duration.ofHours(content.integer("hours")).toMillis();
    }

    private Doc goldInfo()
    {
        requireModerator();
        return Doc.of("lastModGoldGetTime", lastGold, "modGoldGetTimeInterval", interval(), "modGoldAmount",
                      content.integer("gold"));
    }

    private Doc name(Doc params)
    {
        requireSenior();
        require(named < MOST_A_DAY);
        Doc player = found(content.find("players", "uid", params.text("uid")));
        content.list("moderators").add(player.copy().set("lang", "en"));
        named++;
        return Doc.of("remain", MOST_A_DAY - named);
    }
}
