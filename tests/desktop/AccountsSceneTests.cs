/*
 * Signs in three times against the web service that the accounts scene runs, each time with
 * another answer set by a button, and checks which page appears. Each step waits in Settle until
 * the coordinator is idle, since the next one needs the finished page. At last the scene is
 * destroyed, and its port must refuse a connection.
 */
using System.Net.Sockets;
using DezoStore;
using Desktop.Scenes;
using Stagehand.UI;

namespace Tests.Desktop;

public sealed class AccountsSceneTests() : TestSession(TestWindow.Take())
{
    [Fact]
    public void The_service_answers_as_its_buttons_say_and_ends_with_the_scene()
    {
        AccountsScene scene = AccountsScene.Open();
        Tick(2);
        Uri service = new(StorePrefs.Instance.WebService.ServerUrl);
        foreach ((string answer, string page) in ((string, string)[])[("422", nameof(WebErrorView)), ("gone", nameof(ErrorTroubleConnectingView)), ("right", "")])
        {
            Press(answer);
            Press("sign in");
            AccountSignInView form = scene.Layer.RootViewController!.SceneObject.FindBelow<AccountSignInView>()!;
            (form.EmailInput!.InputField!.Text, form.PasswordInput!.InputField!.Text) = ("anna@example.org", "sunflower");
            form.SignInButton!.Clicked!();
            Settle();
            // An empty name stands for no page left on the canvas, as after the right answer.
            Assert.Equal(page, scene.Layer.RootViewController!.CanvasRoot!.Children.LastOrDefault()?.Find<View>()?.GetType().Name ?? "");
            scene.Layer.CloseIfNotBusy();
            Settle();
        }
        Assert.True(scene.Layer.StoreModel!.Account.IsUserSignedIn);
        // Three rounds, two of them with failing answers, leave two entries.
        Assert.Equal(2, TakeLog().Length);
        scene.SceneObject.Destroy();
        Tick();
        using TcpClient client = new();
        Assert.Throws<SocketException>(() => client.Connect(service.Host, service.Port));

        void Press(string button)
        {
            Scene.FindAllAnywhere<Button>().Single(found => found.Name == button).Clicked!();
            Settle();
        }

        void Settle() => Until("nothing is on its way", () => !scene.Layer.CoordinatorRunner!.IsBusy, limit: 60);
    }
}
