using System.Diagnostics;

namespace Nerith.Engine.Tests;

public sealed class PreferencesTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("preferences").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    string File => Path.Combine(folder, "preferences.json");

    Preferences Open(bool isSecret = false) => new(File, isSecret ? new Vault(Path.Combine(folder, "keys")) : null);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Values_outlive_the_program(bool isSecret)
    {
        var first = Open(isSecret);
        first.Set("UserName", "リーダー");
        first.Set("Quality", 2);
        first.Set("gone", 1);
        first.Delete("gone");
        first.Save();
        first.Set("later", 1);

        var second = Open(isSecret);
        Assert.Equal(("リーダー", 2, "none", 7),
            (second.GetString("UserName"), second.GetInt("Quality"), second.GetString("Quality", "none"),
                second.GetInt("later", 7)));
        Assert.False(second.Has("gone"));
        Assert.Equal(!isSecret, System.IO.File.ReadAllText(File).Contains("リーダー"));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, System.IO.File.GetUnixFileMode(File));
    }

    [Theory]
    [InlineData(false, "{\"a\": 1, \"b\"")]
    [InlineData(false, "[]")]
    [InlineData(false, "{\"a\": 99999999999}")]
    [InlineData(true, "short")]
    [InlineData(true, "long enough for a key, but sealed by nobody")]
    public void A_damaged_file_counts_as_empty_and_is_kept_aside(bool isSecret, string content)
    {
        System.IO.File.WriteAllText(File, content);
        var preferences = Open(isSecret);
        Assert.False(preferences.Has("a"));
        preferences.Set("b", 2);
        preferences.Save();
        Assert.Equal(2, Open(isSecret).GetInt("b"));
        Assert.Equal(content, System.IO.File.ReadAllText(File + ".damaged"));
        Assert.Contains("is damaged", Assert.Single(Robot.Logged.TakeErrors()));
        Assert.Equal(FileDamage.Lost, preferences.TakeDamage());
    }

    [Theory]
    [InlineData("preferences.json", false)]
    [InlineData("preferences.json", true)]
    [InlineData("keys/key", true)]
    public void A_file_that_was_cut_short_changed_or_deleted_is_made_again_from_its_copy(string name, bool isSecret)
    {
        var first = Open(isSecret);
        first.Set("id", "first");
        first.Save();
        first.Set("id", "the player's");
        first.Save();
        var file = Path.Combine(folder, name);
        var sound = System.IO.File.ReadAllBytes(file);
        foreach (var damage in new Action[] { () => System.IO.File.WriteAllBytes(file, sound[..^5]),
            () => System.IO.File.WriteAllBytes(file, new byte[sound.Length]), () => System.IO.File.Delete(file) })
        {
            damage();
            var restored = Open(isSecret);
            Assert.Equal("the player's", restored.GetString("id"));
            Assert.Equal(sound, System.IO.File.ReadAllBytes(file));
            Assert.Equal(name == "preferences.json" ? FileDamage.Restored : FileDamage.None, restored.TakeDamage());
            Assert.Equal(FileDamage.None, restored.TakeDamage());
        }
    }

    [Fact]
    public void A_file_of_an_earlier_version_gets_its_copy_when_it_is_read()
    {
        System.IO.File.WriteAllText(File, "{\"a\": 1}");
        Assert.Equal(1, Open().GetInt("a"));
        System.IO.File.Delete(File);
        Assert.Equal(1, Open().GetInt("a"));
    }

    /// <summary>
    /// Another process writes sets of equal values without pause and tells of each that is safe. It is killed until ten
    /// times a half-written file was left.
    /// </summary>
    [Fact]
    public async Task A_program_killed_while_it_writes_leaves_the_old_or_the_new_state()
    {
        var unfinished = File + ".next";
        var hits = 0;
        for (var run = 1; hits < 10; run++)
        {
            Assert.True(run <= 100, $"only {hits} of 100 ends met a write");
            var start = new ProcessStartInfo("dotnet", [typeof(PreferencesTests).Assembly.Location, folder])
            {
                RedirectStandardOutput = true
            };
            using var writer = Process.Start(start)!;
            var first = await writer.StandardOutput.ReadLineAsync();
            // From now on a write may begin at any moment. Each run waits a little longer into it.
            SpinWait.SpinUntil(() => System.IO.File.Exists(unfinished), TimeSpan.FromSeconds(10));
            Thread.SpinWait(run * 1000);
            writer.Kill();
            // What follows the last line break may be half a number.
            var safe = int.Parse($"{first}\n{await writer.StandardOutput.ReadToEndAsync()}".Split('\n')[^2]);
            await writer.WaitForExitAsync();
            if (System.IO.File.Exists(unfinished))
                hits++;

            var found = Open();
            var number = found.GetInt("first");
            Assert.Equal((number, number, number),
                (found.GetInt("second"), found.GetInt("third"), found.GetString("text").Length));
            Assert.True(number >= safe, $"{safe} was safe, but {number} was found");
        }
    }

    internal static void WriteWithoutPause(string folder)
    {
        var preferences = new Preferences(Path.Combine(folder, "preferences.json"));
        for (var number = preferences.GetInt("first") + 1; ; number++)
        {
            foreach (var key in new[] { "first", "second", "third" })
                preferences.Set(key, number);
            preferences.Set("text", new string('x', number));
            preferences.Save();
            Console.Out.WriteLine(number);
        }
    }
}

static class Program
{
    /// <summary>Test runners do not come this way; tests that need a process of their own do.</summary>
    static void Main(string[] arguments) => PreferencesTests.WriteWithoutPause(arguments[0]);
}
