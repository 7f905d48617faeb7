using Nerith.Api.DataUserDating;
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserInventory;
using Nerith.Server;

// The kinds of records that every login loads. A feature with records of its own declares them in its own folder.
[assembly: RecordKind<TUserCardInventory>(nameof(TUserCardInventory.Id), IsNumbered = true)]
[assembly: RecordKind<TUserCharacterInventory>(nameof(TUserCharacterInventory.Id), IsNumbered = true)]
[assembly: RecordKind<TUserGachaTicketInventory>(nameof(TUserGachaTicketInventory.Id), IsNumbered = true)]
[assembly: RecordKind<TUserHeroineInventory>(nameof(TUserHeroineInventory.Id), IsNumbered = true)]
[assembly: RecordKind<TUserItemInventory>(nameof(TUserItemInventory.Id), IsNumbered = true)]
[assembly: RecordKind<TUserScenarioInventory>(nameof(TUserScenarioInventory.Id), IsNumbered = true)]
[assembly: RecordKind<TUserTitleInventory>(nameof(TUserTitleInventory.Id), IsNumbered = true)]
[assembly: RecordKind<TUserVoiceInventory>(nameof(TUserVoiceInventory.Id), IsNumbered = true)]
[assembly: RecordKind<TUserWeaponInventory>(nameof(TUserWeaponInventory.Id), IsNumbered = true)]
[assembly: RecordKind<TUserWeaponMaterialInventory>(nameof(TUserWeaponMaterialInventory.Id), IsNumbered = true)]
[assembly: RecordKind<Deck>(nameof(Deck.DeckNo), nameof(Deck.Idx))]
[assembly: RecordKind<DateSpot>(nameof(DateSpot.Id))]
