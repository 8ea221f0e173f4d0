/*
 * Builds a single letter on a lone page: a card with a choice, four fields and a button to send.
 * The fields are added in the order in which they appear, and kept in variables because they are
 * handed over together at the end.
 */
using Content.Pages;
using DezoStore;
using Packer;
using Stagehand.UI;

namespace Content.Workshop;

/// <summary>A letter to fill in, with one of each thing that forms are made of: <c>./play --scene forms</c>.</summary>
sealed class Forms : IContent
{
    public void AddTo(Workbench bench) => bench.Scene("content/workshop/Forms.scene", () => [Build(bench)]);

    static SceneObject Build(Workbench bench)
    {
        (SceneObject scene, SceneObject page) = LonePage.Begin("forms");
        SceneObject content = Author.Object("content", page);
        content.Transform.Stretch();

        PageCard card = PageCards.AddPage(bench, content, 680, hasBack: false, hasClose: false);
        card.Title!.Says(bench, "AccountContactUsView.Title.Text");
        DropDownFormItem subject = PageForms.AddChoice(bench, card.Body);
        FormInput name = PageForms.AddName(bench, card.Body);
        FormEmailInput email = PageForms.AddEmail(bench, card.Body, FormEmailInput.PlaceHolderText.ParentsEmail);
        FormPasswordInput password = PageForms.AddPassword(bench, card.Body);
        FormTextAreaInput letter = PageForms.AddTextArea(bench, card.Body);
        letter.InputField!.Placeholder!.Says(bench, "AccountContactUsView.Placeholder.Comment.Text");
        PageButtons.AddMain(bench, card.Body).FindBelow<Label>()!.Says(bench, "AccountContactUsView.Form.SendButton.Text");
        // The fields are passed from top to bottom, as they stand on the card. A new field has to
        // be added here as well as to the card; the choice of a subject isn't among them.
        PageForms.Lead(page, content, name, email, password, letter);
        subject.SceneObject.Name = "subject";
        return scene;
    }
}
