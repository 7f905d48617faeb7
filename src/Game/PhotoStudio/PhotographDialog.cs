using Nerith.Photo;
using Nerith.UI;

namespace Nerith.Photo
{
    /// <summary>The photograph that was just taken, and where it lies. Its buttons open the file and its folder.</summary>
    public sealed class PhotographDialogView : General.ResponseDialogView
    {
        [Authored] readonly RawImage photograph = null!;
        [Authored] readonly Text fileName = null!, place = null!;

        string path = "";

        public void Set(Texture picture, string file)
        {
            path = file;
            photograph.Texture = picture;
            photograph.Node.Get<AspectFitter>()!.Ratio = (float)picture.Width / picture.Height;
            fileName.Value = Path.GetFileName(file);
            place.Value = $"保存先：{Path.GetDirectoryName(file)}";
        }

        void OpenFile() => Open(path);

        void OpenFolder() => Open(Path.GetDirectoryName(path)!);

        /// <summary>Opens a file or folder with the program that the system has for it.</summary>
        static void Open(string target)
        {
            try
            {
                Device.Browser(new Uri(target).AbsoluteUri);
            }
            catch (InvalidOperationException error)
            {
                Log.Warn($"The system does not open {target}: {error.Message}");
                UIManager.CreateToast("開けませんでした。保存先をご確認ください");
            }
        }
    }
}

namespace Nerith.General
{
    public sealed partial class Dialog
    {
        public const string PATH_DIALOG_PHOTOGRAPH = "Prefabs/SubView/Photo/UI_SubWin_Photograph";

        public Observable<DialogResponse> AddPhotographDialog(Texture picture, string file) =>
            Ask<PhotographDialogView>(PATH_DIALOG_PHOTOGRAPH, view => view.Set(picture, file));
    }
}
