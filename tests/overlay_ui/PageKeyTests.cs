/*
 * Walks through the pages with the keyboard alone. One test goes round each page with Tab,
 * forwards and backwards, and compares how a control looks with and without the keys; the other
 * types across the change from one form field to the next. Both gather their complaints in a list
 * that is judged at the end, and both assert that they met something to try. Go is the single step
 * that the first test is made of.
 */
using DezoStore;
using Stagehand.UI;

namespace Tests.Overlay;

/// <summary>Every page, by somebody who has no mouse.</summary>
public sealed class PageKeyTests : PageWalk
{
    [Fact]
    public void Whoever_has_the_keys_stands_out_and_Tab_leads_round_both_ways()
    {
        List<string> wrong = [];
        HashSet<Type> met = [];
        for (int i = 0; i < Walker.Views.Count; i++)
        {
            Walker.StartRoutine(Walker.GoToNextView());
            Tick(4);
            View view = Walker.View.View!;
            // How each control looks before the first Tab. It must be taken now, since afterwards
            // one of them has the keys.
            Dictionary<Control, ControlSight> atRest = view.FindAllBelow<Control>().ToDictionary(static control => control, static control => new ControlSight(control));
            List<Control> way = [];
            // Ends when nothing has the keys or when a control comes up a second time, which means
            // that the round is complete.
            while (Go() is { } next && !way.Contains(next))
            {
                way.Add(next);
                met.Add(next.GetType());
                if (new ControlSight(next).IsLike(atRest[next]))
                    wrong.Add($"{view.Name}: nobody sees that '{next.SceneObject.Parent!.Name}/{next.Name}' has the keys");
            }
            // The round has ended one step past its last control. With A, B and C the keys are
            // back at A, so going backwards must give C, B and A.
            for (int back = way.Count - 1; back >= 0; back--)
            {
                if (Go(isBack: true) != way[back])
                    wrong.Add($"{view.Name}: backwards, '{way[back].Name}' isn't reached when it should be");
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        // Pages without controls would find nothing wrong, so more than two kinds must have been
        // met.
        Assert.True(met.Count > 2);
    }

    /// <summary>On a form, the next field is often a password: nobody would see that letters are missing, and everybody those that landed in the field before.</summary>
    [Theory]
    [InlineData(KeyCode.Return)]
    [InlineData(KeyCode.KeypadEnter)]
    [InlineData(KeyCode.Tab)]
    public void What_is_typed_right_after_a_field_was_left_is_for_the_next_one(KeyCode key)
    {
        List<string> wrong = [];
        int left = 0;
        foreach (View view in GoThroughPages())
        {
            if (view.FindBelow<FormInputNavigation>() is not { } form)
                continue;
            AbstractFormItem?[] items = [.. form.m_FormNavigationItems.Select(static entry => entry.FormInputItem)];
            // Pairs each item with the one after it: A, B, C gives (A, B) and (B, C).
            foreach ((AbstractFormItem? item, AbstractFormItem? next) in items.Zip(items.Skip(1)))
            {
                // Only a visible input followed by another input can show where the letters go.
                if (item is not AbstractFormInput { SceneObject.IsActiveInTree: true } before || next is not AbstractFormInput after)
                    continue;
                left++;
                before.InputField!.Text = "anna@example.org";
                after.InputField!.Text = "";
                before.ForceActivateItem();
                Tick();
                // Both between the same two frames, and more in the one after.
                Input.Post(new KeyInput(key, true));
                Input.Post(new KeyInput(key, false));
                Input.Post(new TextInput("sec"));
                Tick();
                Input.Post(new TextInput("ret"));
                Tick(3);
                // "sec" came in the same frame as the key and "ret" in the one after. Both belong
                // to the next field, and the one before must keep its text unchanged.
                if ((before.InputText, after.InputText) != ("anna@example.org", "secret"))
                    wrong.Add($"{view.Name}: '{before.InputText}' in {before.GetType().Name}, and then '{after.InputText}' in {after.GetType().Name}");
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        Assert.True(left > 0);
    }

    /// <summary>
    /// Presses Tab, with Shift held around it for the way back, and returns the control that has
    /// the keys three frames later, or null if there is none.
    /// </summary>
    Control? Go(bool isBack = false)
    {
        if (isBack)
            Input.Post(new KeyInput(KeyCode.Shift, true));
        Input.Post(new KeyInput(KeyCode.Tab, true));
        Input.Post(new KeyInput(KeyCode.Tab, false));
        if (isBack)
            Input.Post(new KeyInput(KeyCode.Shift, false));
        Tick(3);
        return EventSystem.Current!.Focused?.Find<Control>();
    }
}
