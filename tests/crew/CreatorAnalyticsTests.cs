using DezoCrew;
using DezoCrew.Analytics;
using DezoCrew.Creator;
using DezoCrew.Creator.Outfits;

namespace Tests.Crew;

public sealed class CreatorAnalyticsTests : TestSession
{
    [Fact]
    public void A_visit_is_summed_up_for_a_build_that_asks()
    {
        Studio studio = new();
        ItemView view = studio.AddOutfitStep<HatStepController>("hat", "cap");
        SceneObject home = new("analytics", studio.Room);
        home.Add<CrewAnalytics>();
        CreatorStepAnalyticsObserver hat = new SceneObject("Hat Step", home).Add<CreatorStepAnalyticsObserver>();
        hat.StepName = "Hat";
        hat.View = view;
        hat.CharacterCreator = studio.Creator;
        studio.Open("");
        CrewProjectConfig.CreatorConfig.SelectedCharacterIndex = 3;
        Dictionary<string, IDictionary<string, object?>> sent = [];
        CrewAnalytics.TrackCreatorExit();
        CrewAnalyticsConfig.TrackEventImpl = sent.Add;

        Wear("too early");
        foreach (int seconds in (int[])[3, 2])
        {
            view.Show(false);
            Tick(seconds * 60);
            Wear($"cap {seconds}");
            view.Hide(false);
            Tick(60);
        }
        Wear("too late");
        CrewAnalytics.TrackCreatorExit();
        CrewAnalytics.TrackEvent("Other");
        Assert.Equal("""{ "Name" : "Other", "Crew Character Number" : 3 }""", CrewAnalytics.DictionaryToString(sent["Other"]));
        IDictionary<string, object?> exit = sent["Creator Exit"];
        Assert.Equal(["Name", "Crew Character Number", "Crew Step Hat Duration", "Crew Step Hat Choice"], exit.Keys);
        Assert.Equal((5f, "cap 2"), ((float)Math.Round((float)exit["Crew Step Hat Duration"]!, 2), exit["Crew Step Hat Choice"]));

        void Wear(string name) => studio.Creator.ApplyOutfit(new OutfitInfo { Name = name, PlainOutfitParts = [new(studio.Wardrobe.Slot("hat"), Studio.Info("cap"))] });
    }
}
