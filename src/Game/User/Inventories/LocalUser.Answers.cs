using Google.Protobuf;
using Google.Protobuf.Reflection;
using Nerith.Api.DataUserExchangePoint;
using Nerith.Api.DataUserInventory;
using Nerith.Api.User;

namespace Nerith.General;

public sealed partial class LocalUser
{
    /// <summary>Takes over the account and every list of belongings that an answer has.</summary>
    public void Merge(IMessage answer)
    {
        UpdateTUserCardInventory(answer.Records<TUserCardInventory>());
        UpdateTUserCharacterInventory(answer.Records<TUserCharacterInventory>());
        UpdateTUserHeroineInventory(answer.Records<TUserHeroineInventory>());
        UpdateTUserItemInventory(answer.Records<TUserItemInventory>());
        UpdateTUserGachaTicketInventory(answer.Records<TUserGachaTicketInventory>());
        UpdateTUserWeaponInventory(answer.Records<TUserWeaponInventory>());
        UpdateTUserWeaponMaterialInventory(answer.Records<TUserWeaponMaterialInventory>());
        UpdateTUserExchangePointData(answer.Records<TUserExchangePoint>());
        UpdateTUserVoiceInventory(answer.Records<TUserVoiceInventory>());
        UpdateTUserScenarioInventory(answer.Records<TUserScenarioInventory>());
        UpdateTUserTitleInventory(answer.Records<TUserTitleInventory>());
        foreach (var user in answer.Records<UserData>())
            UpdateUser(user);
    }
}

public static class AnswerRecords
{
    /// <summary>All records of a type in an answer's own fields, whatever their names.</summary>
    public static IEnumerable<T> Records<T>(this IMessage answer) where T : IMessage =>
        answer.Descriptor.Fields.InFieldNumberOrder()
            .Where(static field => field.FieldType == FieldType.Message && field.MessageType.ClrType == typeof(T))
            .SelectMany(field =>
                field.Accessor.GetValue(answer) switch { IEnumerable<T> list => list, T one => [one], _ => [] });
}
