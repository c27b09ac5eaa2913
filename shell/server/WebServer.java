package server;

import com.sun.net.httpserver.HttpExchange;
import com.sun.net.httpserver.HttpServer;
import java.io.IOException;
import java.net.InetAddress;
import java.net.InetSocketAddress;
import java.net.URI;
import java.net.URLDecoder;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;

/**
 * The local web server: server list, probe, gateway, head pictures and downloads. What no feature makes
 * ({@link Feature#onWeb}) is a file below "www".
 *
 * A script of the real servers ("/gameservice/getserverlist.php") is a JSON file with placeholders of the same name
 * ("getserverlist.json"), for a server in a special mode "getserverlist@MODE.json". A download
 * ("/gameservice/getfile?drVersion=NAME") is a pack of the build. It also serves as a proxy, so that requests for any
 * host and port end here.
 */
public final class WebServer implements AutoCloseable
{
    private final ServerState state;
    private final HttpServer server;
    private final ExecutorService workers = Executors.newCachedThreadPool(work -> {
        Thread thread = new Thread(work, "web server");
        thread.setDaemon(true);
        return thread;
    });

    public WebServer(ServerState state) throws IOException
    {
        this.state = state;
        server = HttpServer.create(new InetSocketAddress(InetAddress.getLoopbackAddress(), 0), 0);
        server.createContext("/", this::handle);
        server.setExecutor(workers);
        server.start();
    }

    public int getPort()
    {
        return server.getAddress().getPort();
    }

    @Override
    public void close()
    {
        server.stop(0);
        workers.shutdown();
    }

    private void handle(HttpExchange exchange) throws IOException
    {
        try (exchange)
        {
            URI address = exchange.getRequestURI();
            byte[] sent = exchange.getRequestBody().readAllBytes();
            byte[] body = null;
            try
            {
                body = make(new Feature.WebRequest(address.getPath(), readQuery(address.getRawQuery()), sent));
                if (body == null)
                {
                    body = find(address.getPath(), address.getQuery());
                }
            }
            catch (IOException | RuntimeException error)
            {
                System.err.println("web server: " + address + ": " + error);
            }
            if (body == null)
            {
                exchange.sendResponseHeaders(404, -1);
                return;
            }
            exchange.sendResponseHeaders(200, body.length == 0 ? -1 : body.length);
            exchange.getResponseBody().write(body);
        }
    }

    private static Doc readQuery(String query)
    {
        Doc values = new Doc();
        for (String pair : query == null ? new String[0] : query.split("&"))
        {
            String[] parts = pair.split("=", 2);
            values.put(parts[0], parts.length < 2 ? "" : URLDecoder.decode(parts[1], StandardCharsets.UTF_8));
        }
        return values;
    }

    private byte[] make(Feature.WebRequest request)
    {
        synchronized (state)
        {
            Object page = state.realm().page(request);
            return page instanceof String text ? text.getBytes(StandardCharsets.UTF_8) : (byte[]) page;
        }
    }

    private byte[] find(String path, String query) throws IOException
    {
        if (path.endsWith(".php"))
        {
            String name = path.substring(0, path.length() - ".php".length());
            Path special = resolve(name + "@" + state.getMode() + ".json");
            Path file = Files.exists(special) ? special : resolve(name + ".json");
            Object answer = state.fill(Json.read(Files.readString(file)), new Doc(), 0);
            return Json.write(answer).getBytes(StandardCharsets.UTF_8);
        }
        if (path.endsWith("/getfile") && query != null)
        {
            return state.packs().find(query.substring(query.indexOf('=') + 1));
        }
        Path file = resolve(path);
        return Files.isRegularFile(file) ? Files.readAllBytes(file) : null;
    }

    private Path resolve(String path) throws IOException
    {
        Path root = state.getFolder().resolve("www").toAbsolutePath().normalize();
        Path file = root.resolve(path.replaceFirst("^/+", "")).normalize();
        if (!file.startsWith(root))
        {
            throw new IOException("outside the served folder");
        }
        return file;
    }
}
