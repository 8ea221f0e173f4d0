using System.Runtime.CompilerServices;
using DezoCrew.Creator;
using DezoNavigation;

namespace Benchmarks;

/// <summary>What it costs to dress a friend while a list beside it shows the choices.</summary>
static class CreatorBenchmark
{
    /// <summary>How many choices the list shows: as many as come near its window.</summary>
    const int Options = 6;

    public static void Run()
    {
        using Session session = new(new SessionSettings { Time = new SteppedTimeSource() });
        RuntimeHelpers.RunModuleConstructor(typeof(SceneController).Module.ModuleHandle);
        foreach (string bundle in (string[])["app", "workshop", "workshop-scenes"])
            Assets.Add(Bundle.Open(Path.Combine(session.Settings.ContentFolder, bundle)));
        Scene.Load("content/workshop/Crew.scene").Finish();
        CharacterCreatorController creator = Scene.FindAnywhere<CharacterCreatorController>(includeInactive: true)!;
        creator.SceneObject.IsActive = true;
        creator.CreateNewCharacter(null);
        while (creator.CharacterPreview is null)
            session.Tick();

        foreach (ItemStepController step in (ItemStepController[])[creator.Steps.OfType<HairStepController>().First(), creator.Steps.OfType<ClothingStepController>().First()])
        {
            StepSubcontroller choices = step.Subcontroller!;
            SceneObject list = new("list");
            int frame = 0;
            void Turn()
            {
                // A wheel that is pushed hard passes a notch in every third frame.
                if (frame++ % 3 == 0)
                    choices.ChooseColor(frame / 3 % 8);
                session.Tick();
            }
            choices.OnViewWillShow();
            step.IsActiveEditingStep = true;
            for (int i = 0; i < Options; i++)
                choices.GetOption(i, (_, option) => option?.Transform.SetParent(list.Transform));
            Measure.Milliseconds($"a frame of turning colours, {step.Name}", Turn, goal: 4);
            step.IsActiveEditingStep = false;
            choices.OnNewCharacter(creator.CharacterDefinition);
            list.Destroy();
        }
    }
}
