using Nerith.Makers.Content;
using Nerith.Makers.Figures;
using Nerith.Makers.Figures.Weapons;
using Nerith.Makers.Movies;
using Nerith.Makers.Stages;
using Nerith.Studio.Pictures;
using SkiaSharp;

namespace Nerith.Studio.Lessons;

/// <summary>
/// Films the heroines at their lessons, as content/Figures/Pictures/Lessons.txt has it, on the game's own stages.
/// </summary>
sealed class LessonFilmMaker : IContentMaker
{
    /// <summary>Each is fetched when it is first seen, so they are light.</summary>
    const int Width = 1088, Height = 612, Quality = 56;

    /// <summary>
    /// The game's steps for each frame of a film, and those before a shot in which hair and cloth come to rest.
    /// </summary>
    const int StepsPerFrame = 2, Settling = 16;

    const int StepsPerSecond = 30;

    public IReadOnlyList<string> Code => ["Lessons", "/Makers/Movies", .. Photographer.Code];

    public BuildPhase Phase => BuildPhase.Pictures;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var table = Path.Combine(content, "Figures", "Pictures", "Lessons.txt");
        var cast = Character.ReadAll(content).Where(static character => character.Number == 1).ToList();
        foreach (var film in LessonFilm.ReadAll(table))
        {
            var stage = Path.Combine(build, StageMaker.Scenes, film.Stage + ".glb");
            var heroine = cast.Find(character => Path.GetFileNameWithoutExtension(character.Source) == film.Heroine)
                ?? throw new InvalidDataException($"Lessons.txt: \"{film.Heroine}\" is no heroine.");
            var name = film.Name.EndsWith('_') ? $"{film.Name}{heroine.Heroine.Id}" : film.Name;
            var movie = Path.Combine(build, "AssetBundle", "Graphics", "Movie", "Training", name + ".webp");
            var weapon = WeaponMaker.For(content, heroine.Heroine.Weapon)[0];
            (string Model, string Weapon, string Style) actress =
                (Path.Combine(build, heroine.Model), Path.Combine(build, WeaponMaker.ModelOf(weapon)), heroine.Heroine.Weapon);
            yield return new([table, stage, actress.Model, actress.Weapon], [movie], () => Make(film, stage, actress, movie));
        }
    }

    static void Make(LessonFilm film, string stageFile, (string Model, string Weapon, string Style) actress, string movie)
    {
        List<Model> models = [Model.Load(stageFile), Model.Load(actress.Model), Model.Load(actress.Weapon)];
        List<byte[]> frames = [];
        foreach (var shot in film.Shots)
            frames.AddRange(Photographer.InStudio(() => Shoot(film, shot, models, actress.Style)));
        models.ForEach(Photographer.Dismiss);
        File.WriteAllBytes(movie, WebpWriter.Write(Width, Height, StepsPerSecond / StepsPerFrame, frames));
    }

    static List<byte[]> Shoot(LessonFilm film, LessonShot shot, List<Model> models, string style)
    {
        Photographer.Prepare();
        // Photos are smoothed by being made smaller, which would take too long here.
        RenderQuality.SmoothsEdges = true;
        using var target = new RenderTexture(Width, Height);
        try
        {
            models[0].Template.Instantiate().Get<Atmosphere>()!.Mood = film.Mood;
            var rig = new Scenode("Rig");
            rig.Transform.LocalAngles = new(0, film.Turn, 0);
            var figure = models[1].Template.Instantiate(rig);
            var animator = figure.Get<Animator>()!;
            animator.Play("idle");
            animator.Update(0);
            var head = Photographer.HeadOf(figure);
            if (shot.IsArmed)
                models[2].Template.Instantiate(figure).FitTo(figure, style);
            animator.Play(shot.Clip, normalizedTime: shot.Start / models[1].Clips.First(clip => clip.Name == shot.Clip).Length);
            List<byte[]> frames = [];
            var steps = (int)MathF.Round(shot.Seconds * StepsPerSecond);
            Camera? camera = null;
            for (var step = -Settling; step < steps; step++)
            {
                // The figure holds its first pose until the shot begins.
                animator.Speed = step < 0 ? 0 : 1;
                camera?.Node.DestroyNow();
                camera = Photographer.Aim(shot.At((float)Math.Max(step, 0) / steps), head, target, rig);
                camera.Clear = ClearMode.Sky;
                camera.Near = 0.2f;
                camera.Far = 2600;
                camera.HasEffects = true;
                Loop.IsDrawing = step >= 0 && step % StepsPerFrame == 0;
                Loop.Step(1f / StepsPerSecond);
                if (!Loop.IsDrawing)
                    continue;
                using var picture = target.ToImage();
                using var frame = picture.Encode(SKEncodedImageFormat.Webp, Quality);
                frames.Add(frame.ToArray());
            }
            return frames;
        }
        finally
        {
            Loop.Stop();
        }
    }
}
