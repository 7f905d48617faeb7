namespace Nerith;

/// <summary>The areas of the developers' log.</summary>
public enum LogMode
{
    SystemLog, Effect, EventMacro, Battle, Lesson, TimelineEvent, Date, Gacha, PhotoStudio, Sound, DressRoom,
    Communicate, Purchase, ResourceLoader
}
