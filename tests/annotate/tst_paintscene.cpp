#include "annotate/numberpaintitem.h"
#include "annotate/paintscene.h"
#include "annotate/rectellipsepaintitem.h"
#include "paintbar/paintbar.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testpaintview.h"

#include <QSignalSpy>
#include <QTest>
#include <QUndoStack>

#include <memory>

class TestPaintScene : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void cleanup();

    void drawsAndUndoes();
};

namespace {
TestPaintView *view = nullptr;
PaintScene *scene = nullptr;
PaintBar *bar = nullptr;
} // namespace

void TestPaintScene::initTestCase() { Settings::init({}); }

void TestPaintScene::init()
{
    view = new TestPaintView;
    scene = view->paintScene();
    bar = view->paintBar();
    view->show();
    QVERIFY(QTest::qWaitForWindowExposed(view));
}

void TestPaintScene::cleanup() { delete view; }

void TestPaintScene::drawsAndUndoes()
{
    bar->setShape(Shape::RectEllipse);
    view->drag({50, 40}, {150, 100});
    QCOMPARE(scene->paintItems().size(), 1);
    QCOMPARE(scene->undoStack()->count(), 1);
}

QTEST_MAIN(TestPaintScene)
#include "tst_paintscene.moc"
