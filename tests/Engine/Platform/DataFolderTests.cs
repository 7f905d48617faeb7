namespace Nerith.Engine.Tests;

public sealed class DataFolderTests : IDisposable
{
    readonly string former = DataFolder.Path, folder = Directory.CreateTempSubdirectory("data").FullName;

    public DataFolderTests() => DataFolder.Use(Path.Combine(folder, "Miravale"));

    public void Dispose()
    {
        DataFolder.Use(former);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void One_game_has_the_folder_and_no_other_user_can_open_it()
    {
        // As an earlier version has left it.
        Directory.CreateDirectory(DataFolder.Path);
        using (DataFolder.Claim())
        {
            Assert.Contains("running already", Assert.Throws<IOException>(DataFolder.Claim).Message);
            if (!OperatingSystem.IsWindows())
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute,
                    File.GetUnixFileMode(DataFolder.Path));
        }
        DataFolder.Claim().Dispose();
    }

    [Fact]
    public void A_copy_of_the_folder_is_enough_also_when_the_key_lay_elsewhere()
    {
        var elsewhere = Path.Combine(folder, "config");
        Directory.CreateDirectory(DataFolder.Path);
        var secret = new Preferences(DataFolder.At("secrets"), new Vault(elsewhere));
        secret.Set("id", "the player's");
        Assert.True(secret.Save());
        DataFolder.FetchKey(Path.Combine(elsewhere, Vault.KeyFile));

        var copy = Path.Combine(folder, "copy");
        Directory.Move(DataFolder.Path, copy);
        DataFolder.Use(copy);
        Assert.Equal("the player's", Preferences.Secret.GetString("id"));
    }
}
