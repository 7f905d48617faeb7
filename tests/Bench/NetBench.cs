/*
 * Measures what the client's own handling adds to a request, as a ratio against sending requests
 * that were made beforehand. Run starts a real server on a temporary folder, registers a device
 * there and hands Report two loops of 50 inventory calls. Both go through Send and the same
 * HttpClient; only the first also builds, encrypts, decrypts and parses within the measured time.
 * At the end the server is stopped before its folder is deleted.
 */
using System.Text;
using Google.Protobuf;
using Nerith.Api.User;
using Nerith.Formats;
using Nerith.Networking;
using Nerith.Server;

namespace Nerith.Bench;

/// <summary>What the game itself does for a request, beside the way to the server and back that any program would have.</summary>
static class NetBench
{
    const int Calls = 50;

    public static void Run(Report report)
    {
        var folder = Directory.CreateTempSubdirectory("bench").FullName;
        var server = GameServer.Start(new ServerOptions(folder)).GetAwaiter().GetResult();
        DataFolder.Use(folder);
        using var http = new HttpClient();

        HttpRequestMessage Prepare(string path, IMessage body)
        {
            // One IV serves both the cipher and the headers, so the receiver can decrypt the body;
            // two separate ones would not match.
            var iv = UID.GetIV();
            var request = new HttpRequestMessage(HttpMethod.Post, server.Address + "api/" + path)
            {
                Content = new ByteArrayContent(Cipher.Encrypt(body.ToByteArray(), RequestKeys.ApiBodyKey, iv))
            };
            foreach (var (name, value) in HTTPRequestUtil.CreateCommonHeaders(iv, path, 0, ""))
                request.Headers.TryAddWithoutValidation(name, value);
            return request;
        }

        (byte[] Secret, string Iv) Send(HttpRequestMessage request)
        {
            using var response = http.Send(request);
            using var answer = new MemoryStream();
            response.Content.ReadAsStream().CopyTo(answer);
            // Single throws if the header is missing or comes twice. The IV arrives as text, and
            // whoever decrypts turns it into ASCII bytes.
            return (answer.ToArray(), response.Headers.GetValues("X_ENCRYPT_IV").Single());
        }

        HttpRequestMessage Question() => Prepare("user/get_inventories", new RequestGetInventories());

        Send(Prepare("regist/create_smartphone", new Api.Regist.RequestCreateSmartphone { Name = "Bench" }));
        // The server answers no call twice, so the bare side has its own, made beforehand.
        var prepared = new Queue<HttpRequestMessage>(Enumerable.Range(0, Calls * (Report.Runs + 1)).Select(_ => Question()));
        // Ratio runs both sides once to warm up and then Report.Runs times. With 15 runs the bare
        // side takes 50 × 16 = 800 requests, which empties the queue exactly; one more run would
        // make Dequeue throw.
        report.Ratio($"{Calls} calls with headers, ciphers and parsing, beside the same calls without",
            () =>
            {
                for (var i = 0; i < Calls; i++)
                {
                    var (secret, iv) = Send(Question());
                    ResponseGetInventories.Parser.ParseFrom(Cipher.Decrypt(secret, RequestKeys.ApiBodyKey, Encoding.ASCII.GetBytes(iv)));
                }
            },
            () =>
            {
                for (var i = 0; i < Calls; i++)
                    Send(prepared.Dequeue());
            }, 1.5);

        server.DisposeAsync().AsTask().Wait();
        Directory.Delete(folder, recursive: true);
    }
}
