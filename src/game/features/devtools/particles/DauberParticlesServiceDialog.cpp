/*
 * Shows a dialog for previewing and tuning the particle effect of a dauber. Picking a dauber loads
 * its skin, and once that is loaded createView() sets the image and animate() plays the image and
 * the particles together. The particle view is built on the first play and then kept; a change of
 * dauber, effect type or image set drops it through removeParticlesView(), and the next play
 * builds a new one. Steppers and view are copied in both directions, with
 * controlsChangeHandlersEnabled_ keeping one direction from setting off the other. Images and
 * emitter settings can come from files.
 */
#include "game/features/devtools/particles/DauberParticlesServiceDialog.h"

#include "game/core/LayoutHelper.h"
#include "game/features/devtools/particles/ParticlePreviewRenderer.h"
#include "game/features/devtools/particles/defaultEmitter.h"
#include "game/features/devtools/particles/effectSteppers.h"
#include "game/features/devtools/plainControls.h"
#include "game/features/round/card/CellDaubEffect.h"
#include "game/logging/sosTrace.h"
#include "game/models/skinning/SkinningData.h"
#include "game/models/skinning/SkinningDauberData.h"
#include "game/ui/effects/EffectsManager.h"
#include "game/ui/effects/FFParticlesView.h"
#include "game/ui/effects/ParticleExplosion.h"
#include "runtime/controls/NumericStepper.h"
#include "runtime/core/numbers.h"
#include "runtime/core/random.h"
#include "runtime/device/playerFiles.h"
#include "runtime/display/Quad.h"
#include "runtime/storage/Xml.h"
#include "runtime/storage/files.h"

#include <filesystem>

namespace {

constexpr auto RIGHT = Layout::Direction::right, DOWN = Layout::Direction::down;

constexpr double PREVIEW_SIDE = 220, CHOICE_WIDTH = 240, CHOICE_HEIGHT = 30, STEPPER_HEIGHT = 26, SPACING = 8;

// Limits for files that the developer picks
constexpr std::uintmax_t MAX_FILE_SIZE = 8 << 20;
// An image with a longer side is refused, but an emitter with more particles is accepted and cut
// down to the limit.
constexpr int MAX_IMAGE_SIDE = 1024, MAX_EMITTER_PARTICLES = 500;

std::string readLimited(const std::string& path)
{
    // The size is checked before reading, so an oversized file is not loaded into memory. The
    // limit is 8 * 1048576 = 8388608 bytes. Filesystem errors derive from std::runtime_error, so
    // the callers' handlers catch them too.
    if (std::filesystem::file_size(path) > MAX_FILE_SIZE) // also throws for anything but a regular file
        throw std::runtime_error("The file is too large");
    return readFile(path);
}

void reportBadFile(const std::string& path, const std::exception& error)
{
    // Only the last part of the path is logged and shown, without its directories.
    const std::string name = std::filesystem::path(path).filename();
    sosTrace("Particle editor cannot use " + name + ": " + error.what(), SOSLog::WARNING);
    EffectsManager::showScreenText("Cannot use " + name);
}

/// Lists the skins of one kind, with the default first.
ListCollection::Items skinItems(protocol::CustomizationType type)
{
    ListCollection::Items items;
    // The others keep their order: A, default D, B becomes D, A, B.
    for (const auto& skin : gameManager()->skinningData()->itemsOfType(type))
        items.insert(skin->defaultItem() ? items.begin() : items.end(), make<TextItem>(skin->name(), skin));
    return items;
}

// Works only for pickers filled by skinItems(), which stores the skin in each item. The cast is
// unchecked, and the items of the "Effect" picker carry text alone.
int selectedSkinId(const PickerList& picker)
{
    return static_cast<CustomizerItemBase*>(picker.selectedItem()->object.get())->id();
}

Ref<View> labelled(std::string text, Ref<View> control)
{
    auto row = make<View>();
    row->addChild(plainLabel(std::move(text)))->setY(4 * pxScale());
    control->setX(80 * pxScale());
    row->addChild(std::move(control));
    return row;
}

}

DauberParticlesServiceDialog::DauberParticlesServiceDialog()
    : BaseDialog(DialogProperties::SERVICE_DAUBER_PARTICLES_DIALOG)
{
}

DauberParticlesServiceDialog::~DauberParticlesServiceDialog() = default;

void DauberParticlesServiceDialog::initialize()
{
    BaseDialog::initialize();
    addButton_ = plainButton("ADD Particles", CHOICE_WIDTH, CHOICE_HEIGHT);
    addButton_->addEventListener(
        TRIGGERED, {this, &DauberParticlesServiceDialog::callback_buttonAddParticles});
    // The button and the column must both exist before rebuildEntries(), which puts the one into
    // the other.
    entriesColumn_ = plainGroup(DOWN, SPACING);
    rebuildEntries();

    auto top = plainGroup(RIGHT, 4 * SPACING);
    top->layout()->setAlign(HAlign::left, VAlign::center);
    top->addChild(createPreview());
    top->addChild(createChoices());
    top->addChild(entriesColumn_);

    content_ = plainGroup(DOWN, SPACING);
    content_->layout()->setAlign(HAlign::center, VAlign::top);
    content_->layout()->setPaddingTop(SPACING * pxScale());
    content_->addChild(std::move(top));
    content_->addChild(make<Quad>(backgroundWidth() * 0.95, 2 * pxScale()));
    stepperBlock_ = content_->addChild(createSteppers());

    scrollArea_ = addToFadeList(addChild(make<ScrollContainer>(content_)));
    scrollArea_->setSnapToPages(true);
    // The content changes size while the dialog is open, for example when particle entries are
    // added, and the scroll area has to measure it again.
    content_->addEventListener(Control::RESIZE, {this, [this] { scrollArea_->invalidate(SIZE); }});
    // This comes last because a skin that is already loaded runs createView() at once, which needs
    // the preview and the steppers in place.
    setSkinningDauberData(gameManager()->skinningData()->loadDauberSkin(0));
}

void DauberParticlesServiceDialog::resize()
{
    BaseDialog::resize();
    content_->setWidth(backgroundWidth());
    scrollArea_->setSize(backgroundWidth(), ownHeight());
}

Ref<View> DauberParticlesServiceDialog::createPreview()
{
    const double side = PREVIEW_SIDE * pxScale();
    auto preview = make<Control>(); // so that flying particles don't affect the layout
    preview->setSize(side, side);
    auto box = make<Quad>(side, side, BLACK);
    box->setAlpha(0.3);
    // The whole box is a button that replays the animation. It is added first, so the dauber and
    // the particles are drawn above it.
    auto button = preview->addChild(make<Button>(std::move(box)));
    // Keeps the box at full size while it is pressed.
    button->setScaleWhenDown(1);
    button->addEventListener(TRIGGERED, {this, &DauberParticlesServiceDialog::animate});
    return preview_ = preview;
}

Ref<View> DauberParticlesServiceDialog::createChoices()
{
    auto column = plainGroup(DOWN, SPACING);
    column->layout()->setAlign(HAlign::right, VAlign::top);
    // paletteIndex_ also serves createStepper(), so the colours continue from the pickers to the
    // steppers.
    const auto addPicker = [&](const char* label, ListCollection::Items items, auto onPick) {
        auto picker =
            plainPicker(std::move(items), CHOICE_WIDTH, CHOICE_HEIGHT, paletteColor(paletteIndex_++));
        // The listener holds a plain pointer because a Ref to the picker inside its own listener
        // would keep the picker alive forever.
        picker->addEventListener(CHANGE, {this, [onPick, picker = picker.get()] { onPick(*picker); }});
        picker->validate();
        column->addChild(labelled(label, picker));
    };
    const auto addButton = [&](const char* text, Listener<void> onPress) {
        column->addChild(plainButton(text, CHOICE_WIDTH, CHOICE_HEIGHT))
            ->addEventListener(TRIGGERED, onPress);
    };

    addPicker("Dauber", skinItems(protocol::DAUB_ICON), [this](const PickerList& picker) {
        setSkinningDauberData(gameManager()->skinningData()->loadDauberSkin(selectedSkinId(picker)));
    });
    // The loaded card skin is not kept here, and the preview is not rebuilt for it.
    addPicker("Card", skinItems(protocol::CARD), [](const PickerList& picker) {
        gameManager()->skinningData()->loadCardSkin(selectedSkinId(picker));
    });
    ListCollection::Items kinds;
    for (const char* kind : CellDaubEffect::typesList)
        kinds.push_back(make<TextItem>(kind));
    // The item's text is itself the effect type, so the names in typesList are passed on
    // unchanged.
    addPicker(
        "Effect", kinds, [this](const PickerList& picker) { setEffectType(picker.selectedItem()->text); });

    addButton("controls visible", {this, [this] { stepperBlock_->setVisible(!stepperBlock_->visible()); }});
    addButton("Export XML", {this, &DauberParticlesServiceDialog::handler_exportXML});
    addButton("Import XML", {this, &DauberParticlesServiceDialog::handler_importXML});
    return column;
}

Ref<View> DauberParticlesServiceDialog::createSteppers()
{
    auto block = plainGroup(RIGHT, 3 * SPACING);
    std::array<LayoutGroup*, EFFECT_STEPPER_COLUMNS> columns;
    for (LayoutGroup*& column : columns)
        column = block->addChild(plainGroup(DOWN, 4));
    // The table decides the layout: a row's column must be below EFFECT_STEPPER_COLUMNS, and
    // steppers stack in table order.
    for (const EffectStepper& row : EFFECT_STEPPERS)
        columns[row.column]->addChild(createStepper(row));
    return block;
}

Ref<View> DauberParticlesServiceDialog::createStepper(const EffectStepper& row)
{
    const Color color = paletteColor(paletteIndex_++);
    auto box = make<Quad>(130 * pxScale(), STEPPER_HEIGHT * pxScale(), color);
    box->setAlpha(0.4);
    auto stepper = make<NumericStepper>(row.range, plainButton("-", 40, STEPPER_HEIGHT, color), box,
        plainButton("+", 40, STEPPER_HEIGHT, color), plainFormat());
    stepper->setValue((row.range.maximum - row.range.minimum) / 2);
    stepper->addEventListener(CHANGE, {this, &DauberParticlesServiceDialog::callback_changeProperties});
    // The same key later names the explosion parameter that this stepper edits, so each key in the
    // table must be one that ParticleExplosion::parameter() knows.
    inputs_[row.key] = stepper;

    auto cell = plainGroup(DOWN, 0);
    cell->addChild(plainLabel(row.label, 14));
    cell->addChild(std::move(stepper));
    return cell;
}

// Null for an unknown key. The emitter code uses the results for "speed" and "maxParticles"
// without a check, so the stepper table must keep both rows.
NumericStepper* DauberParticlesServiceDialog::control(std::string_view key) const
{
    const auto found = inputs_.find(key);
    return found == inputs_.end() ? nullptr : found->second.get();
}

// Preview

void DauberParticlesServiceDialog::setSkinningDauberData(SkinningDauberData* dauber)
{
    // Picking the dauber already shown changes nothing, so its particle view and the edits made to
    // it stay.
    if (!dauber || dauber == skinningDauberData_)
        return;
    // The old view was built from the previous dauber's atlas and texture names.
    removeParticlesView();
    // The image object is reused for the next dauber, so the running animation must be stopped on
    // it.
    if (dauberImage_)
        animationClock.removeTweens(dauberImage_);
    // Otherwise the previous dauber could finish loading later and call createView(), which would
    // then read the new dauber, perhaps before that one is loaded.
    if (skinningDauberData_)
        skinningDauberData_->removeEventListener(
            CustomizerItemBase::EVENT_RESOURCES_LOADED, {this, &DauberParticlesServiceDialog::createView});
    skinningDauberData_ = dauber;
    // The dauber's own effect replaces whatever was chosen in the "Effect" picker.
    effectType_ = dauber->particleAnimation();
    dauber->addEventListener(
        CustomizerItemBase::EVENT_RESOURCES_LOADED, {this, &DauberParticlesServiceDialog::createView});
    // For a skin loaded earlier there may be no further event to wait for, so the view is made
    // directly.
    if (dauber->isLoaded())
        createView();
}

void DauberParticlesServiceDialog::createView()
{
    const Texture texture = skinningDauberData_->getTexture("magicdaub");
    // The image is made once, for the first loaded dauber; later daubers only swap its texture.
    if (!dauberImage_) {
        dauberImage_ = preview_->addChild(make<Image>(texture));
        // Lets taps through to the replay button underneath.
        dauberImage_->setTouchable(false);
        dauberImage_->setPosition(preview_->width() / 2, preview_->height() / 2);
    }
    animationClock.removeTweens(dauberImage_);
    dauberImage_->setTexture(texture);
    // The size must follow the new texture before the pivot is centred on it. The centred pivot
    // keeps the image in the middle of the preview while it is scaled.
    dauberImage_->readjustSize();
    dauberImage_->centerPivot();
    animate();
}

void DauberParticlesServiceDialog::animate()
{
    // The preview can be tapped before the first dauber has loaded, or while a newly picked one is
    // loading. Once the image exists there is also a dauber, so the second test can rely on it.
    if (!dauberImage_ || !skinningDauberData_->isLoaded())
        return;
    // Starts as a line without width, overshoots in turn in width and height, and settles at 1 on
    // both axes. The steps last 0.09 + 0.07 + 0.06 + 0.46 = 0.68 in all. The particles start
    // together with the first step, not after the last.
    dauberImage_->setScaleX(0);
    dauberImage_->setScaleY(0.68);
    animationClock.tween(dauberImage_, 0.09, Ease::out)
        .to(SCALE_X, 1.82)
        .to(SCALE_Y, 1.32)
        .then(0.07, Ease::in)
        .to(SCALE_X, 0.87)
        .to(SCALE_Y, 1.36)
        .then(0.06, Ease::in)
        .to(SCALE_X, 1.22)
        .to(SCALE_Y, 0.81)
        .then(0.46, Ease::outElastic)
        .to(SCALE_X, 1)
        .to(SCALE_Y, 1);
    animateParticles();
}

void DauberParticlesServiceDialog::animateParticles()
{
    // A kept view is simply played again, so values set with the steppers survive a replay.
    if (!particlesView_) {
        // Playing is left to the call at the end, which serves new and kept views alike.
        CellDaubEffect::Options options{.settings = {DEFAULT_EMITTER}, .callPlay = false};
        // The function is set only if there are entries at this moment, because
        // getParticlesTexture() needs at least one. It reads the live list, so entries added or
        // removed later count without a new view.
        if (!particleRenderers_.empty())
            options.getParticlesFunction = [this] { return getParticlesTexture(); };
        particlesView_ = CellDaubEffect::show(preview_, skinningDauberData_->atlas(),
            skinningDauberData_->getParticlesTextureNames(false), effectType_, 0, 0, options);
        // No view means nothing to play; the next animate() tries again.
        if (!particlesView_)
            return;
        // The preview is square, so its width serves for both coordinates.
        particlesView_->setPosition(preview_->width() / 2, preview_->width() / 2);
        particlesView_->setTouchable(false);
        // A new view brings its own values and the steppers take them over; earlier stepper values
        // are not applied to it.
        setControlsFromCurrentDauber();
    }
    preview_->addChild(particlesView_); // an explosion removes itself when it has finished
    CellDaubEffect::play(particlesView_);
}

void DauberParticlesServiceDialog::removeParticlesView()
{
    // Does nothing without a view. The member is cleared first, and the local Ref keeps the view
    // alive until it has been stopped and removed.
    if (const Ref<View> view = std::exchange(particlesView_, nullptr)) {
        CellDaubEffect::stop(view);
        view->removeFromParent();
    }
}

// Null when there is no view or when the effect is an explosion, so callers use it to tell the two
// kinds apart.
FFParticlesView* DauberParticlesServiceDialog::emitterView() const
{
    return dynamic_cast<FFParticlesView*>(particlesView());
}

void DauberParticlesServiceDialog::setEffectType(const std::string& type)
{
    // exchange() stores the new type and returns the old one for the comparison. The new effect is
    // not played here; it appears with the next animate().
    if (std::exchange(effectType_, type) != type)
        removeParticlesView();
}

// Steppers. All of them edit an explosion, but only "speed" and "maxParticles" edit an emitter.

void DauberParticlesServiceDialog::setControlsFromCurrentDauber()
{
    // Without this, a CHANGE from the first stepper set would write all steppers to the effect,
    // and those not yet updated would overwrite its values with old ones.
    controlsChangeHandlersEnabled_ = false;
    if (auto* explosion = dynamic_cast<ParticleExplosion*>(particlesView())) {
        for (const auto& [key, stepper] : inputs_)
            stepper->setValue(ParticleExplosion::parameter(key)->get(explosion));
    } else if (const FFParticlesView* emitter = emitterView()) {
        // Only the first particle system is shown in the steppers, and the same one is read for
        // editing and export.
        const ParticleOptions& options = emitter->getParticleSystemByIndex(0)->options();
        control("speed")->setValue(options.speed);
        control("maxParticles")->setValue(options.maxParticles);
    }
    controlsChangeHandlersEnabled_ = true;
}

void DauberParticlesServiceDialog::setEffectFromCurrentControls()
{
    if (auto* explosion = dynamic_cast<ParticleExplosion*>(particlesView())) {
        explosion->cleanParticlesPool();
        for (const auto& [key, stepper] : inputs_)
            ParticleExplosion::parameter(key)->set(explosion, stepper->value());
    } else if (FFParticlesView* emitter = emitterView()) {
        emitter->stop();
        // Works on a copy of the present options, so everything except speed and maxParticles
        // keeps its value.
        ParticleOptions options = emitter->getParticleSystemByIndex(0)->options();
        options.speed = control("speed")->value();
        options.maxParticles = toInt32(control("maxParticles")->value());
        emitter->setProperties(options);
    }
}

void DauberParticlesServiceDialog::callback_changeProperties()
{
    if (controlsChangeHandlersEnabled_)
        setEffectFromCurrentControls();
}

// Particle images

void DauberParticlesServiceDialog::callback_buttonAddParticles()
{
    // A view built without entries has no function for custom images, so it is dropped and the
    // next play builds one that can use them.
    removeParticlesView();
    chooseFiles("Images", "*.jpg;*.png", true, {this, &DauberParticlesServiceDialog::addParticleFiles});
}

void DauberParticlesServiceDialog::addParticleFiles(const std::vector<std::string>& paths)
{
    const ParticlePreviewRenderer::Callbacks callbacks{
        {this, &DauberParticlesServiceDialog::removeParticlesView},
        {this, &DauberParticlesServiceDialog::removeEntry},
        {this, &DauberParticlesServiceDialog::duplicateEntry}};
    // The try block is inside the loop, so one bad file is reported and the rest are still added.
    for (const std::string& path : paths)
        try {
            Bitmap bitmap = decodeBitmap(readLimited(path));
            // The longer side counts: 1024 x 300 is accepted, 1025 x 10 is refused.
            if (std::max(bitmap.width, bitmap.height) > MAX_IMAGE_SIDE)
                throw std::runtime_error("The image is too large for a particle");
            particleRenderers_.push_back(
                make<ParticlePreviewRenderer>(Texture(std::move(bitmap)), callbacks));
        } catch (const std::runtime_error& error) {
            reportBadFile(path, error);
        }
    rebuildEntries();
}

void DauberParticlesServiceDialog::removeEntry(ParticlePreviewRenderer* entry)
{
    // The list and the column each hold the entry. Once rebuildEntries() has cleared the column
    // too, the entry may be gone, so the pointer must not be used after that call.
    std::erase(particleRenderers_, entry);
    rebuildEntries();
    // A kept explosion would go on asking getParticlesTexture() for an image from an empty list,
    // so its function is cleared along with the last entry.
    auto* explosion = dynamic_cast<ParticleExplosion*>(particlesView());
    if (explosion && particleRenderers_.empty())
        explosion->getMirvoParticleFunction = {};
}

void DauberParticlesServiceDialog::duplicateEntry(ParticlePreviewRenderer* entry)
{
    // The copy goes right behind its original: duplicating A in A, B gives A, copy, B. An entry no
    // longer in the list is ignored.
    if (const auto found = std::ranges::find(particleRenderers_, entry, &Ref<ParticlePreviewRenderer>::get);
        found != particleRenderers_.end())
        particleRenderers_.insert(found + 1, entry->clone());
    rebuildEntries();
}

void DauberParticlesServiceDialog::rebuildEntries()
{
    // The column is refilled from scratch, so its order follows the list, with the button on top.
    // The button and entries survive the clearing because members hold them as well.
    entriesColumn_->removeChildren();
    entriesColumn_->addChild(addButton_);
    for (const auto& entry : particleRenderers_)
        entriesColumn_->addChild(entry);
}

// Picks an entry at random on each call, so duplicating an entry makes its image turn up more
// often. The list must not be empty.
Ref<MirvoParticleItem> DauberParticlesServiceDialog::getParticlesTexture() const
{
    return particleRenderers_[std::size_t(randomIndex(particleRenderers_.size()))]->getParticle();
}

// Emitter files

void DauberParticlesServiceDialog::handler_exportXML()
{
    // Only emitters have options to write; for an explosion, or before anything has played, the
    // button does nothing.
    if (const FFParticlesView* emitter = emitterView())
        saveFileAs("particle.xml", emitter->getParticleSystemByIndex(0)->options().write());
}

void DauberParticlesServiceDialog::handler_importXML()
{
    // The emitter is taken when the chooser opens and held by a Ref, so the file goes to that view
    // even if the preview has replaced it by the time a file is picked.
    chooseFiles("XML", "*.xml;*.pex", false,
        {this, [this, view = Ref(emitterView())](const std::vector<std::string>& paths) {
        importFile(paths.front(), view);
    }});
}

void DauberParticlesServiceDialog::importFile(const std::string& path, FFParticlesView* view)
{
    try {
        const Xml description = Xml::parse(readLimited(path));
        // Other XML files are refused by their root element before any option is read.
        if (description.name() != "particleEmitterConfig")
            throw std::runtime_error("It is not an emitter description");
        ParticleOptions options = ParticleOptions::read(description, "this file");
        // A file asking for 2000 particles gets 500, and one asking for 120 keeps 120.
        options.maxParticles = std::min(options.maxParticles, MAX_EMITTER_PARTICLES);
        // Without an emitter the file is still read and checked, but its options go nowhere.
        if (view)
            view->setProperties(options);
    } catch (const std::runtime_error& error) {
        // Returns early, so a bad file leaves the steppers as they were.
        return reportBadFile(path, error);
    }
    // Reads the view shown now, which need not be the one that received the options.
    setControlsFromCurrentDauber();
}
