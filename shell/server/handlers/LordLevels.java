package server.handlers;

import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** The lord rises when the game asks for it, and fetches the gifts of each level afterwards. */
public final class LordLevels extends Feature
{
    private static final int ROW_OF_LEVEL_ZERO = 100099;
    private static final int MORE_EXP_A_LEVEL = 500;

    private Long toldExp; // null before the first log-in

    @Override
    protected void register()
    {
        on("user.lv", this::rise);
        on("levelUp.reward", this::takeGifts);
        onNewPlayer(() -> player().doc("playerInfo").set("playerPower", powerAt(user().number("level"))));
        onLogIn(data -> toldExp = data.doc("user").number("exp"));
        onChange(this::tellNewExp);
        tells("playerInfo.playerPower", "player.info");
    }

    /** The game looks for a new level only when it hears of the experience this way, and not when it is just reached. */
    private void tellNewExp()
    {
        Doc user = user();
        if (toldExp == null || toldExp == user.number("exp"))
        {
            return;
        }
        tellLord();
        if (user.number("exp") == user.number("maxExp"))
        {
            rise(new Doc());
        }
    }

    private void tellLord()
    {
        Doc lord = player().list("userGenerals").get(0).setAll(user().pick("level", "exp", "maxExp"));
        toldExp = lord.number("exp");
        push("push.user.update", lord.pick("level", "exp", "maxExp", "att", "defence"));
    }

    /** Asked again for the same experience, it only tells how things stand. */
    private Doc rise(Doc params)
    {
        Doc user = user();
        while (user.number("exp") >= user.number("maxExp") && user.number("level") < config("player_max").number("k1"))
        {
            user.add("exp", -user.number("maxExp"));
            user.add("maxExp", MORE_EXP_A_LEVEL);
            long level = user.add("level", 1);
            player().doc("playerInfo").add("playerPower", powerAt(level) - powerAt(level - 1));
            if (giftsOf(level).parts().isEmpty() && player().doc("lord").number("levelUp") == level - 1)
            {
                player().doc("lord").add("levelUp", 1);
            }
            tellLord();
        }
        return player().pick("userGenerals", "task", "mine").set("gold", gold());
    }

    /** Those of a level that he has taken already are not given again. */
    private Doc takeGifts(Doc params)
    {
        long level = params.number("level");
        long taken = player().doc("lord").number("levelUp");
        if (level <= taken)
        {
            return Doc.of("reward", List.of());
        }
        require(level == taken + 1 && level <= user().number("level"));

        player().doc("lord").set("levelUp", level);
        return Doc.of("reward", grant(giftsOf(level)));
    }

    private long powerAt(long level)
    {
        return rows("role").stream()
            .filter(row -> row.number("id") == ROW_OF_LEVEL_ZERO + level)
            .mapToLong(row -> row.number("power"))
            .sum();
    }

    /** One of each item of its row; a level beyond the table has none. */
    private Goods giftsOf(long level)
    {
        return rows("role").stream()
            .filter(row -> row.number("id") == ROW_OF_LEVEL_ZERO + level && !row.text("level_item").isEmpty())
            .flatMap(row -> List.of(row.text("level_item").split("\\|")).stream())
            .map(item -> Goods.item(Integer.parseInt(item), 1))
            .reduce(Goods.NONE, Goods::and);
    }
}
