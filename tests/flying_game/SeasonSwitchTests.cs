using DezoEngine;
using Quillory;
using Quillory.Actions.Concrete;
using Quillory.Actions.Portals;
using Quillory.Actions.Traps;
using Quillory.Cameras;
using Quillory.Flows;

namespace Tests.FlyingGame;

/// <summary>A content may show a part of the land only sometimes, whatever is going on there.</summary>
public sealed class SeasonSwitchTests : PackedSeason
{
    /// <summary>Everything that catches the flyer, at each step of the way, and then once more: it still works.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Whoever_is_in_something_that_is_switched_off_is_free(string season)
    {
        Open(season);
        UntilOut();
        AbstractController[] all = [.. Season.FindAllBelow<TrapController>(), .. Season.FindAllBelow<PortalController>()];
        Assert.NotEmpty(all);
        foreach (AbstractController action in all)
        {
            string[] steps = action switch
            {
                PortalController => ["DisappearSnap", "DisappearTrapped", "AppearSnap", "AppearTrapped"],
                HouseController => ["Snap", "Trapped", "Done"],
                _ => ["Snap", "Trapped"],
            };
            for (int i = 0; i < 2 * steps.Length; i++)
            {
                string name = $"{action.FindAbove<Wrap>()!.Name} at {steps[i / 2]}";
                Until($"{name} has it", () =>
                {
                    Approach(action);
                    return IsHolding(action);
                }, limit: 40);
                // In a portal it may be in the other one by then.
                AbstractController holder = action;
                Until($"{name} has it still", () => Array.Find(all, IsHolding) is { } now && StateOf(holder = now) == steps[i / 2]);
                Tick(5);
                Switch(holder, isOn: false, isAllOfIt: i % 2 == 0);
                Assert.True(IsFree, $"{name} it is still {Flyer.State}.");
                Tick(30);
                Assert.Equal((true, CameraState.Player, 1), (IsFree, Season.CameraController!.State, Flyer.FindAllBelow<MeshAnimator>().Count(static book => book.MeshRenderer.IsEnabled)));
                Assert.True(Eye.SceneToViewport(Flyer.Transform.Position) is { X: > 0 and < 1, Y: > 0 and < 1 }, $"{name} nobody sees it any more.");
                // Pictures of places have the flyer in them, too.
                Assert.DoesNotContain("/", holder.FindBelow<MeshSet>(includeInactive: true)!.ActiveElement!.Key);
                Switch(holder, isOn: true, isAllOfIt: i % 2 == 0);
            }
        }

        static bool IsHolding(AbstractController action) => action is TrapController { HoldsPlayer: true } or PortalController { HoldsPlayer: true };
        static string StateOf(AbstractController action) => action is TrapController trap ? $"{trap.State}" : $"{((PortalController)action).State}";

        static void Switch(AbstractController action, bool isOn, bool isAllOfIt)
        {
            if (isAllOfIt)
                action.SceneObject.IsActive = isOn;
            else
                action.IsEnabled = isOn;
        }
    }

    /// <summary>High above all others, which would have the flyer first, and above this one until it is ready.</summary>
    static void Approach(AbstractController action)
    {
        Flow flow = (action as TrapController)?.Flow ?? ((PortalController)action).DisappearFlow!;
        Vector3 place = Flyer.Transform.Position, entry = (flow.Next ?? flow.Elements[0]).PlayerTrigger!.Transform.Position;
        if (!IsFree)
            CallOut();
        else if (MathF.Abs(entry.X - place.X) > 0.5f)
            Flyer.Move(place.Y < 8 ? place with { Y = 11 } : entry with { Y = 11 });
        else
            Flyer.Move(action is TrapController { State: TrapState.Idle } or PortalController { State: PortalState.Idle } ? entry : entry with { Y = 11 });
    }
}
