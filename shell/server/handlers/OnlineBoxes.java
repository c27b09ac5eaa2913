package server.handlers;

import java.util.List;
import java.util.stream.IntStream;
import server.Doc;
import server.Feature;
import server.Goods;

/** The port's boxes for the time online, which are taken one after the other. */
public final class OnlineBoxes extends Feature
{
    private long onlineSince; // of this day
    private long spentSeconds;

    @Override
    protected void register()
    {
        on("online.info", params -> Doc.of("onlineReward", time(), "xml", boxes()));
        on("online.reward", this::open);
        onNewPlayer(() -> onlineSince = now());
        onNewDay(() -> {
            onlineSince = now();
            spentSeconds = 0;
        });
    }

    private Doc time()
    {
        return Doc.of("use", spentSeconds, "online", (now() - onlineSince) / 1000);
    }

    private List<Doc> rewards()
    {
        return data("events").list("onlineBoxes");
    }

    private Doc boxes()
    {
        Doc boxes = new Doc();
        IntStream.rangeClosed(1, rewards().size())
            .forEach(level -> boxes.set("rewardID" + level, rewards().get(level - 1).list("reward")));
        return boxes;
    }

    private Doc open(Doc params)
    {
        long seconds = params.number("online") * 60;
        int level = (int) IntStream.rangeClosed(1, rewards().size())
            .filter(i -> config("online_reward").number("k" + i) * 60 <= seconds).count();
        require(level > 0);
        if (seconds <= spentSeconds || seconds > time().number("online"))
        {
            return Doc.of("onlineReward", time()); // he has missed how the time stands
        }
        spentSeconds = seconds;
        return Doc.of("onlineReward", time(), "reward", grant(Goods.promisedIn(rewards().get(level - 1).list("reward"))));
    }
}
