using Nerith.Photo;

namespace Nerith.Photo
{
    /// <summary>The photograph that was just taken, as a print that slides in, and a button that opens its file.</summary>
    public sealed class PhotographDialogView : General.ResponseDialogView
    {
        [Authored] readonly RawImage photograph = null!;
        [Authored] readonly Text fileName = null!;

        string path = "";

        public void Set(Texture picture, string file)
        {
            path = file;
            photograph.Texture = picture;
            photograph.Node.Get<AspectFitter>()!.Ratio = (float)picture.Width / picture.Height;
            fileName.Value = Path.GetFileName(file);
        }

        /// <summary>In whatever the system shows pictures with.</summary>
        void OpenFile() => Device.Browser(new Uri(path).AbsoluteUri);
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
