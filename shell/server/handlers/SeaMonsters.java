package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** The alliance's sea monsters. Others join the player's hunt one after the other; then the monster falls. */
public final class SeaMonsters extends Feature
{
    private static final Duration STAY = Duration.ofHours(2);
    private static final Duration UNTIL_NEXT_SHIP = Duration.ofSeconds(8);
    private static final Duration FIGHT = Duration.ofSeconds(20);
    private static final Duration REPAIR = Duration.ofMinutes(10);
    private static final List<String> OTHERS = List.of("Mirela", "Tobren", "Isolde", "Garran");
    private static final Goods REWARD = Goods.item(200202, 2).and(Goods.of(Goods.WOOD, 10000));

    private List<Doc> monsters = new ArrayList<>();

    @Override
    protected void register()
    {
        onNewDay(() -> {
            user().set("krakenCnt", 0);
            tellHunts();
        });
        on("al.kraken.open.panel", params -> list());
        on("al.kraken.info", params -> monsters().get(0));
        on("al.kraken.apply", this::join);
        on("al.kraken.reward", this::collect);
    }

    private Doc user()
    {
        return player().doc("user");
    }

    private List<Doc> monsters()
    {
        monsters.removeIf(monster -> monster.integer("state") == 0 && monster.number("fleetime") * 1000 <= now());
        if (monsters.isEmpty())
        {
            for (Doc kind : rows("seamonster"))
            {
                int place = monsters.size();
                List<Doc> crew = new ArrayList<>();
                OTHERS.subList(0, place).forEach(name -> crew.add(sailor(name)));
                monsters.add(Doc.of("uid", newUuid("monster"), "tempid", kind.integer("id"), "level", place, "state", 0,
                                    "fleetime", now() / 1000 + STAY.toSeconds() + place, "userArr", crew));
            }
        }
        return monsters;
    }

    private static Doc sailor(String name)
    {
        return Doc.of("uid", "1000002-" + name, "name", name, "pic", "", "picVer", 0);
    }

    private Doc list()
    {
        return Doc.of("list", monsters());
    }

    private Doc join(Doc params)
    {
        String uid = params.text("uuid");
        Doc monster = found(monsters().stream().filter(each -> each.text("uid").equals(uid)).findAny().orElse(null));
        require(!user().text("allianceId").isEmpty() && user().integer("krakenCnt") < user().integer("krakenMaxCnt"));
        require(monster.integer("state") == 0 && !isFull(monster) && user().number("nexttime") * 1000 <= now());
        monsters.forEach(each -> each.list("userArr").removeIf(one -> one.text("uid").equals(user().text("uid"))));
        monster.list("userArr").add(user().pick("uid", "name", "pic", "picVer"));
        after(UNTIL_NEXT_SHIP, () -> gather(monster));
        return params.pick("uuid");
    }

    private boolean isFull(Doc monster)
    {
        return monster.list("userArr").size() >= row(monster.text("tempid")).integer("reqnum");
    }

    private void gather(Doc monster)
    {
        if (!isFull(monster))
        {
            monster.list("userArr").add(sailor(OTHERS.get(monster.list("userArr").size() - 1)));
            after(UNTIL_NEXT_SHIP, () -> gather(monster));
        }
        else
        {
            monster.set("state", 1);
            after(FIGHT, () -> fall(monster));
        }
        push("push.AllianceKraken.info", list());
    }

    private void fall(Doc monster)
    {
        monsters.remove(monster);
        user().add("krakenCnt", 1);
        user().set("rewardid", 1).set("quality", row(monster.text("tempid")).integer("quality"));
        user().set("nexttime", (now() + REPAIR.toMillis()) / 1000);
        tellHunts();
    }

    private void tellHunts()
    {
        push("push.kraken.reward", user().pick("rewardid", "quality", "nexttime", "krakenCnt", "krakenMaxCnt"));
    }

    private Doc collect(Doc params)
    {
        require(user().integer("rewardid") != 0);
        user().set("rewardid", 0);
        return Doc.of("rewardid", 0, "reward", grant(REWARD));
    }
}
