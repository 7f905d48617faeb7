namespace Nerith.HeartScope;

/// <summary>What can keep a node locked.</summary>
public enum NodeLockType { None, Item, MainStory, CharaStory, Fragment }

/// <summary>What can open a whole board.</summary>
public enum BoardReleaseType { None, MainStory, BoardClear }
