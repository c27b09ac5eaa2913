package server;

import java.io.BufferedReader;
import java.io.IOException;
import java.io.InputStreamReader;
import java.io.OutputStreamWriter;
import java.io.Writer;
import java.net.InetAddress;
import java.net.ServerSocket;
import java.net.Socket;
import java.nio.charset.StandardCharsets;
import java.nio.file.Path;
import java.util.ArrayList;
import java.util.List;
import java.util.Map;
import java.util.concurrent.ConcurrentHashMap;
import java.util.concurrent.CopyOnWriteArrayList;
import java.util.concurrent.atomic.AtomicBoolean;
import java.util.concurrent.locks.LockSupport;
import java.util.function.Supplier;

/**
 * The local game server: its connections, and what a test can tell it. A command is answered by a {@link Feature} in
 * "handlers" or by a template in "replies". Both sides write a JSON object a line.
 *
 * From the game: {"zone": ...} once, then {"cmd": key, "params": {...}}, and {"ping": n}, answered by {"pong": n}
 * after all answers before it. To the game: {"cmd": key, "params": {...}} and {"kick": true}.
 * From a controller: {"do": ...}, see control().
 */
public final class GameServer implements AutoCloseable
{
    private static final int SLOW_MILLIS = 3000;
    private static final long TICK_NANOS = 100_000_000;
    private static final int TICKS_OF_LEISURE = 50;

    private record Received(String key, Doc params)
    {
    }

    private final ServerState state;
    private final ServerSocket listener;
    private final List<Client> clients = new CopyOnWriteArrayList<>();
    private final List<Received> received = new ArrayList<>();
    private final Map<String, Object> overrides = new ConcurrentHashMap<>();
    private final Map<String, List<Supplier<Object>>> held = new ConcurrentHashMap<>();
    private final AtomicBoolean hasActed = new AtomicBoolean();

    public GameServer(ServerState state) throws IOException
    {
        this.state = state;
        listener = new ServerSocket(0, 50, InetAddress.getLoopbackAddress());
        state.setGameServer(getPort(), this::broadcast);
        startThread("game server: listener", this::accept);
        startThread("game server: clock", this::tick);
    }

    public static void main(String[] arguments) throws IOException
    {
        Path folder = Path.of(arguments.length > 0 ? arguments[0] : "shell/server");
        Path resources = Path.of(arguments.length > 1 ? arguments[1] : "build/run/Resources");
        ServerState state = new ServerState(folder, resources);
        GameServer game = new GameServer(state);
        System.out.println("game server on port " + game.getPort());
        System.out.println("web server on port " + new WebServer(state).getPort());
        game.accept();
    }

    public int getPort()
    {
        return listener.getLocalPort();
    }

    @Override
    public void close() throws IOException
    {
        listener.close();
        drop();
    }

    // Told from outside

    /**
     * One call for tests and for people with a terminal, also as a line on the server's port:
     * {"do": "push", "cmd": key, "params": {...}}
     * {"do": "reply", "cmd": key, "params": {...}}  answers that key so from now on; without params as before
     * {"do": "mode", "mode": "slow" | "silent" | "told" | "refusing" | "full" | "maintenance" | "version" | ""}
     *     (silent: no answers; told: only those set by "reply"; refusing: all but a log-in is refused)
     * {"do": "hold", "cmd": key}                    commands of that key wait, not yet carried out
     * {"do": "release" | "lose", "cmd": key}        they are answered, or never
     * {"do": "kick"}, {"do": "drop"}                ends the log-in, or just the connection
     * {"do": "clock", "now": milliseconds}          stops the clock there, and runs what has become due
     * {"do": "player", "params": {...}}             sets these members of the player's document, and answers it
     * {"do": "sent", "cmd": key}                    answers the parameters of every such command
     * {"do": "ask", "cmd": key, "params": {...}}    carries a command out, and answers its "reply"
     * {"do": "happen", "what": name, "params": {...}}  others do that now; without a name, what is due by itself
     * {"do": "stories"}                             answers the names of what may happen
     * {"do": "packs", "offered": false}             the log-in announces no resource packs
     * {"do": "account", "name": "new" | ""}        the player begins anew, as "accounts/NAME.json" has him
     * {"do": "forget"}                              the player begins anew: no command came, nothing has changed
     * {"do": "reset"}                               forgets all of this
     */
    public Map<String, Object> control(Map<String, Object> call)
    {
        synchronized (state)
        {
            Map<String, Object> answer = obey(call);
            runTimers();
            return answer;
        }
    }

    /** Whether it has said anything of its own accord since the last call, which may be on its way. */
    public boolean hasActed()
    {
        return hasActed.getAndSet(false);
    }

    private Map<String, Object> obey(Map<String, Object> call)
    {
        String key = String.valueOf(call.get("cmd"));
        Object params = call.get("params");
        switch (String.valueOf(call.get("do")))
        {
        case "push" -> broadcast(key, state.fill(params == null ? Map.of() : params, new Doc(), 0));
        case "reply" -> setReply(key, params);
        case "mode" -> state.setMode(String.valueOf(call.get("mode")));
        case "hold" -> held.put(key, new CopyOnWriteArrayList<>());
        case "release" -> release(key);
        case "lose" -> held.remove(key);
        case "kick" ->
        {
            clients.forEach(client -> client.send(Map.of("kick", true)));
            hasActed.set(true);
        }
        case "drop" ->
        {
            drop();
            hasActed.set(true);
        }
        case "clock" -> state.setClock(((Number) call.get("now")).longValue());
        case "sent" ->
        {
            return Map.of("sent", getSent(key));
        }
        case "ask" ->
        {
            return Doc.of("reply", answer(key, params instanceof Doc asked ? asked : new Doc(), 1));
        }
        case "player" ->
        {
            Doc player = state.realm().player();
            player.change(state.fill(params instanceof Doc changes ? changes : new Doc()));
            return player.copy();
        }
        case "happen" ->
        {
            if (!call.containsKey("what"))
            {
                state.beAtLeisure();
                break;
            }
            String error =
                state.realm().happen(String.valueOf(call.get("what")), params instanceof Doc doc ? doc : new Doc());
            return error.isEmpty() ? Map.of("ok", true) : Map.of("error", error);
        }
        case "stories" ->
        {
            return Map.of("stories", List.copyOf(state.realm().happenings.keySet()));
        }
        case "packs" -> state.packs().setOffered(Boolean.TRUE.equals(call.get("offered")));
        case "account" ->
        {
            state.setAccount(String.valueOf(call.get("name")));
            forget();
        }
        case "forget" -> forget();
        case "reset" -> reset();
        default ->
        {
            return Map.of("error", "unknown: " + call.get("do"));
        }
        }
        return Map.of("ok", true);
    }

    private void broadcast(String key, Object params)
    {
        clients.forEach(client -> client.send(key, params));
        hasActed.set(true);
    }

    private void setReply(String key, Object params)
    {
        if (params == null)
        {
            overrides.remove(key);
        }
        else
        {
            overrides.put(key, params);
        }
    }

    private void release(String key)
    {
        List<Supplier<Object>> answers = held.remove(key);
        if (answers == null)
        {
            return;
        }
        for (Supplier<Object> answer : answers)
        {
            broadcast(key, answer.get());
        }
    }

    private void drop()
    {
        clients.forEach(Client::close);
    }

    private List<Doc> getSent(String key)
    {
        return received.stream().filter(command -> command.key.equals(key)).map(Received::params).toList();
    }

    private void reset()
    {
        state.reset();
        overrides.clear();
        held.clear();
        forget();
    }

    private void forget()
    {
        state.forgetPlayers();
        received.clear();
    }

    // The clock

    private void tick()
    {
        for (int ticks = 1; !listener.isClosed(); ticks++)
        {
            LockSupport.parkNanos(TICK_NANOS);
            synchronized (state)
            {
                if (state.isClockRunning())
                {
                    if (ticks % TICKS_OF_LEISURE == 0 && !clients.isEmpty() && !isPlayedByTest())
                    {
                        state.beAtLeisure();
                    }
                    runTimers();
                }
            }
        }
    }

    /** The features keep still then. */
    private boolean isPlayedByTest()
    {
        return state.getMode().equals("silent") || state.getMode().equals("told");
    }

    private void runTimers()
    {
        if (!isPlayedByTest() && state.runTimers())
        {
            hasActed.set(true);
        }
    }

    // Answering

    private void accept()
    {
        while (!listener.isClosed())
        {
            try
            {
                Client client = new Client(listener.accept());
                startThread("game server: client", client::read);
            }
            catch (IOException error)
            {
                // Closed, or a client that went before it was there.
            }
        }
    }

    private void receive(Client client, String key, Doc params)
    {
        synchronized (state)
        {
            received.add(new Received(key, params));
            if (key.equals("login"))
            {
                if (!params.text("gameUid").isEmpty())
                {
                    state.setUid(params.text("gameUid"));
                }
                state.setLanguage(params.text("lang"));
                state.realm().arrive(client.zone);
            }
            if (state.getMode().equals("silent") || state.getMode().equals("told") && !overrides.containsKey(key))
            {
                return;
            }
            runTimers();
            int count = getSent(key).size();
            if (held.containsKey(key))
            {
                held.get(key).add(() -> answer(key, params, count));
                return;
            }
            Object reply = answer(key, params, count);
            client.send(key, reply);
            boolean isLetIn = reply instanceof Doc login && login.text("errorMessage").isEmpty();
            if (key.equals("login") && isLetIn && !getSent("login.init").isEmpty())
            {
                // Who logs in again in the game hears the data by push, and then sends what it held back.
                client.send("init", answer("login.init", params, count));
            }
            runTimers();
        }
    }

    private Object answer(String key, Doc params, int count)
    {
        return overrides.containsKey(key) ? state.fill(overrides.get(key), params, count)
                                          : state.realm().answer(key, params, count);
    }

    private static void startThread(String name, Runnable work)
    {
        Thread thread = new Thread(work, name);
        thread.setDaemon(true);
        thread.start();
    }

    private final class Client
    {
        private final Socket socket;
        private final Writer out;
        private String zone = "";

        Client(Socket socket) throws IOException
        {
            this.socket = socket;
            socket.setTcpNoDelay(true);
            out = new OutputStreamWriter(socket.getOutputStream(), StandardCharsets.UTF_8);
        }

        void read()
        {
            try (BufferedReader in =
                     new BufferedReader(new InputStreamReader(socket.getInputStream(), StandardCharsets.UTF_8)))
            {
                for (String line = in.readLine(); line != null; line = in.readLine())
                {
                    handle(Json.readObject(line));
                }
            }
            catch (IOException | IllegalArgumentException | InterruptedException error)
            {
                // The game has gone, or something else than the game has called.
            }
            finally
            {
                clients.remove(this);
                close();
            }
        }

        private void handle(Map<String, Object> message) throws InterruptedException
        {
            if (message.containsKey("do"))
            {
                send(control(message));
            }
            else if (message.containsKey("ping"))
            {
                send(Map.of("pong", message.get("ping")));
            }
            else if (message.containsKey("zone"))
            {
                zone = String.valueOf(message.get("zone"));
                clients.add(this);
            }
            else if (message.get("cmd") instanceof String key && message.get("params") instanceof Doc params)
            {
                if (state.getMode().equals("slow"))
                {
                    Thread.sleep(SLOW_MILLIS);
                }
                receive(this, key, params);
            }
        }

        /** Null is no answer. */
        void send(String key, Object params)
        {
            if (params != null)
            {
                send(Doc.of("cmd", key, "params", params));
            }
        }

        void send(Map<String, ?> message)
        {
            try
            {
                Json.writeLine(message, out);
            }
            catch (IOException error)
            {
                close();
            }
        }

        void close()
        {
            try
            {
                socket.close();
            }
            catch (IOException ignored)
            {
                // It is gone either way.
            }
        }
    }
}
