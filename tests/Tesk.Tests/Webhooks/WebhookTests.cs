using Engine.Device;
using Newtonsoft.Json;
using Tesk.Webhooks;

namespace Tesk.Tests.Webhooks;

public sealed class WebhookTests : IDisposable
{
    private readonly TeskGame _game = new();
    private readonly Recorder _server = new();

    public WebhookTests() => Web.Use(_server);

    public void Dispose()
    {
        Web.UseNetwork();
        _game.Dispose();
    }

    [Fact]
    public void What_says_nothing_is_left_out()
    {
        Assert.Equal("""{"content":"Sold","flags":"4096"}""", new Message(Content: "Sold", Flags: Message.SILENT, Embeds: []).ToJson(Formatting.None));
        Assert.Equal(
            """{"embeds":[{"title":"Log","image":{"url":"http://a/b"},"fields":[{"name":"n","value":""},{"name":"m","value":"1","inline":true}]}]}""",
            new Message(Embeds: [new Embed("Log", ImageUrl: "http://a/b", Fields: [new Field("n", ""), new Field("m", "1", Inline: true)])]).ToJson(Formatting.None));
    }

    [Fact]
    public void Reports_go_nowhere_until_a_device_has_an_address()
    {
        var channel = new DiscordWebhookChannel { _UniqueID = "purchases" };
        Assert.Null(_game.Run(() => channel.Send(new Message(Content: "x"))));
        Preferences.SetText("WebHook.purchases", "https://hooks.invalid/secret");
        Assert.True(_game.Run(() => channel.Send(new Message(Content: "x"), new TextFile("log.txt", "bought"), new TextFile("", "lost")))!.IsSuccess);
        Assert.Contains("payload_json", _server.Body);
        Assert.Contains("bought", _server.Body);
        Assert.DoesNotContain("lost", _server.Body);
        Assert.DoesNotContain(_game.Logged, static entry => entry.ToString().Contains("secret"));
    }

    private sealed class Recorder : HttpMessageHandler
    {
        public string Body { get; private set; } = "";

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            Body = await request.Content!.ReadAsStringAsync(cancellationToken);
            return new HttpResponseMessage(System.Net.HttpStatusCode.NoContent);
        }
    }
}
