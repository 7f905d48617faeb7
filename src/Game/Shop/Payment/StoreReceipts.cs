using System.Text.Json;

namespace Nerith.Migrate;

/// <summary>
/// Extracts the two parts of a store's receipt that the server needs. A receipt that cannot be read is sent whole.
/// </summary>
public static class StoreReceipts
{
    public static string GetReceipt(this StorePurchase purchase) => Extract(purchase.Receipt, "json");

    public static string GetSignature(this StorePurchase purchase) => Extract(purchase.Receipt, "signature");

    static string Extract(string receipt, string member)
    {
        try
        {
            return Member(Member(receipt, "Payload"), member);
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            Log.Warn("jsonの抽出失敗。");
            return receipt;
        }
    }

    static string Member(string json, string name) =>
        JsonSerializer.Deserialize<JsonElement>(json).GetProperty(name).GetString() ?? "";
}
