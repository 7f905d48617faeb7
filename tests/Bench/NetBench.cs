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

        byte[] Post(string path, IMessage body, string iv)
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, server.Address + "api/" + path)
            {
                Content = new ByteArrayContent(Cipher.Encrypt(body.ToByteArray(), RequestKeys.ApiBodyKey, iv))
            };
            foreach (var (name, value) in HTTPRequestUtil.CreateCommonHeaders(iv, path, 0, ""))
                request.Headers.TryAddWithoutValidation(name, value);
            using var response = http.Send(request);
            using var answer = new MemoryStream();
            response.Content.ReadAsStream().CopyTo(answer);
            return Cipher.Decrypt(answer.ToArray(), RequestKeys.ApiBodyKey,
                Encoding.ASCII.GetBytes(response.Headers.GetValues("X_ENCRYPT_IV").Single()));
        }

        Post("regist/create_smartphone", new Api.Regist.RequestCreateSmartphone { Name = "Bench" }, UID.GetIV());
        var iv = UID.GetIV();
        var secret = Cipher.Encrypt(Post("user/get_inventories", new RequestGetInventories(), iv), RequestKeys.ApiBodyKey, iv);
        var page = server.Address + "files/page";
        File.WriteAllBytes(Path.Combine(folder, "page"), secret);
        report.Ratio($"{Calls} × headers, ciphers and parsing of a request, beside the bare HTTP call",
            () =>
            {
                for (var i = 0; i < Calls; i++)
                {
                    HTTPRequestUtil.CreateCommonHeaders(UID.GetIV(), "user/get_inventories", 0, "");
                    ResponseGetInventories.Parser.ParseFrom(Cipher.Decrypt(secret, RequestKeys.ApiBodyKey, Encoding.ASCII.GetBytes(iv)));
                }
            },
            () =>
            {
                for (var i = 0; i < Calls; i++)
                    using (var response = http.Send(new HttpRequestMessage(HttpMethod.Get, page)))
                        response.Content.ReadAsStream().CopyTo(Stream.Null);
            }, 0.5);

        server.DisposeAsync().AsTask().Wait();
        Directory.Delete(folder, recursive: true);
    }
}
