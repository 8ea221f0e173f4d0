/*
 * Drives the character creator in the workshop's Photo scene without end: each round selects the
 * next index, makes a character and runs a moment check, waiting for both callbacks in turn. The
 * component sits on an object kept across loads, so its routine doesn't end with a scene change.
 */
using System.Collections;
using DezoCrew;
using DezoCrew.Creator;
using DezoCrew.Creator.Moments;
using DezoMoments;

namespace Desktop.Scenes;

/// <summary>Strangers are photographed, one after the other. With <c>--data FOLDER</c> the photos can be found in its "Moments".</summary>
public sealed class PhotoScene : Component
{
    public static PhotoScene Open()
    {
        LocalMomentsAdaptor.Init();
        DeveloperScenes.OpenScene("workshop", "Photo");
        SceneObject viewer = new("photographer");
        viewer.KeepAcrossLoads();
        return viewer.Add<PhotoScene>();
    }

    protected override void Start() => StartRoutine(PhotographStrangers());

    static IEnumerator PhotographStrangers()
    {
        while (Scene.FindAnywhere<CharacterCreatorController>() is null)
            yield return null;
        CharacterCreatorController creator = Scene.FindAnywhere<CharacterCreatorController>()!;
        // Looked up just once, so it has to be there as soon as the creator is.
        CreatorMomentsController moments = Scene.FindAnywhere<CreatorMomentsController>()!;
        for (int number = 0; ; number++)
        {
            CrewProjectConfig.CreatorConfig.SelectedCharacterIndex = number;
            // Declared inside the loop, so that a late callback from one round can't end the wait
            // of the next.
            bool isReady = false, isOver = false;
            creator.CreateNewCharacter(_ => isReady = true);
            while (!isReady)
                yield return null;
            moments.DoMomentCheck(_ => isOver = true);
            while (!isOver)
                yield return null;
            yield return Wait.Seconds(0.5f);
        }
    }
}
