using Nerith.Master;

namespace Nerith.Api.Shop;

public sealed partial class Goods : ISixRewards;
