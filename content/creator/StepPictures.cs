using Content.App;
using DezoCore.Depth;
using DezoCrew.Creator.Views;
using DezoCrew.Creator.Views.Controls;
using DezoPlayset.Looking;
using DezoTouch;
using Packer;
using Packer.Art;

namespace Content.Creator;

/// <summary>What stands for the steps on the big wheel: a picture for each, a gift over it, and what carries both.</summary>
static class StepPictures
{
    public static readonly string[] Names = ["body", "skin", "head", "hair", "clothing", "hat", "eyewear", "covering", "wheelchair", "voice"];

    const string Folder = "content/creator/steps", HolderPath = $"{Folder}/Holder.template";

    public static SceneObject Holder => Author.Asset<SceneObject>(HolderPath);

    public static void AddAssets(Workbench bench)
    {
        bench.Template(HolderPath, MakeHolder);
        foreach (string name in Names)
            bench.Template(PathOf(name), () => Make(bench, name, null));
    }

    public static SceneObject Of(string name) => Author.Asset<SceneObject>(PathOf(name));

    public static SceneObject Make(Workbench bench, string name, SceneObject? below)
    {
        SceneObject step = Author.Object(name, below);
        SceneObject picture = Author.Object("picture", step);
        foreach (ArtPart part in bench.Drawing("dressing-room")[$"step-{name}"].Parts)
        {
            SceneObject placed = bench.PlaceWhole(part, picture);
            if (part.Name.EndsWith("-picture"))
                placed.Bounces();
        }
        Gifts.AddGift(bench, step, picture);
        return step;
    }

    /// <summary>Lets a picture on the wheel be touched. The touch goes through it, since the wheel is turned by pictures, too.</summary>
    public static TouchArea AddTouch(SceneObject to, Camera? camera)
    {
        Author.Add<StaysUpright>(to);
        TouchArea area = to.AnswersInPassing(camera, "tap", 0.68f);
        Author.Add<TouchAreaObserver>(to);
        return area;
    }

    static SceneObject MakeHolder()
    {
        SceneObject holder = Author.Object("holder");
        Author.Add<Layer>(holder);
        AddTouch(holder, null);
        Author.Add<GrabbedLookTarget>(holder);
        holder.AddSound(HubStepView.ViewOptionHolderData.TapAudio, ControlSounds.TakesOf("select"));
        return holder;
    }

    static string PathOf(string name) => $"{Folder}/{name}.template";
}
