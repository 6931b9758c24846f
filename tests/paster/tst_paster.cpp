#include "annotate/paintitem.h"
#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "paster/picturereader.h"
#include "support/desktop.h"
#include "support/testsettings.h"
#include "utils/files/recordfile.h"

#include <QApplication>
#include <QDataStream>
#include <QDir>
#include <QProcess>
#include <QScreen>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

#include <memory>

namespace {

QStringList moveTo(const QPoint &point)
{
    return {"mousemove", QString::number(point.x()), QString::number(point.y()), "sleep", "0.05"};
}

QByteArray recordOf(Paster &window) { return window.snapshot().record; }

bool readRecord(Paster &window, QDataStream &stream)
{
    stream.setVersion(recordStreamVersion);
    return window.readRecord(stream, recordFormat);
}

} // namespace

class TestPaster : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        initTestSettings(m_dir.path());
        PasterOptions::setOption("shadow_color", QColor(Qt::gray));
    }
    void init() { m_folder = m_dir.filePath(QString(QTest::currentTestFunction())); }

    void showsPictureToThePixel()
    {
        const QRect area(QPoint(200, 150), picture().size());
        const auto window = pinned(picture());
        window->moveImageTo(area.topLeft());
        window->show();
        QVERIFY(QTest::qWaitForWindowExposed(window.get()));
        QCOMPARE(window->imageGlobalRect(), area);
        QTRY_COMPARE(screenAt(area), picture());
        const int margin = PinGeometry::shadowMargin();
        QVERIFY(window->grab().toImage().pixelColor(margin - 1, margin + 40) != Qt::black); // the shadow

        // Without a compositor nothing beside the picture and its edge is covered.
        QCOMPARE(QProcess::execute("xsetroot", {"-solid", "#00ff00"}), 0);
        window->zoomBySteps(1, false);
        window->zoomBySteps(-1, false);
        QTRY_COMPARE(screenAt(area.adjusted(-4, 0, 0, 0)).pixelColor(2, 40), QColor(Qt::green));
        QVERIFY(screenAt(area.adjusted(-4, 0, 0, 0)).pixelColor(3, 40) != QColor(Qt::green));
    }

    void followsTheHand()
    {
        const auto window = shown({300, 200});
        QSignalSpy touches(window.get(), &Paster::touched);
        xdotool(moveTo({330, 220}) + QStringList{"mousedown", "1"} + moveTo({360, 250}) + moveTo({430, 260}) +
                QStringList{"mouseup", "1"});
        QTRY_COMPARE(window->imageGlobalRect().topLeft(), QPoint(400, 240));
        QVERIFY(!touches.isEmpty());
        QTRY_VERIFY(window->isActiveWindow());
    }

    void closesAndComesBack()
    {
        const auto window = shown({300, 200});
        QSignalSpy closings(window.get(), &Paster::imageHidden);
        window->hide();
        QCOMPARE(closings.size(), 1);
        QVERIFY(window->closed);
        window->showAndTouch();
        QVERIFY(!window->closed);

        Paster::pastersShown = false; // all are hidden
        window->hide();
        Paster::pastersShown = true;
        QVERIFY(!window->isVisible());
        QVERIFY(!window->closed);
        QCOMPARE(closings.size(), 1);
    }

    void ordersWindowsByTouch()
    {
        const auto first = pinned(picture());
        const auto second = pinned(picture());
        first->touch(true);
        second->touch(true);
        QVERIFY(second->zOrder() > first->zOrder());
        const quint32 order = second->zOrder();
        second->touch(true);
        QCOMPARE(second->zOrder(), order);
        first->touch(false);
        QVERIFY(second->zOrder() > first->zOrder());
    }

    // The restored window writes the same bytes, and looks the same.
    void survivesInItsRecord_data()
    {
        QTest::addColumn<std::function<void(Paster &)>>("change");
        const auto add = [](const char *name, const std::function<void(Paster &)> &change) {
            QTest::newRow(name) << change;
        };
        add("plain", [](Paster &) {});
        add("zoomed", [](Paster &window) { window.setZoom(1.5); });
        add("faded, behind others, without shadow", [](Paster &window) {
            window.setImageOpacity(0.5);
            window.setTopmost(false);
            window.showShadow(false);
        });
        add("clicked through", [](Paster &window) { window.setInputTransparency(true); });
        add("annotated", [](Paster &window) {
            window.paintBar()->setShape(Shape::RectEllipse);
            window.paintScene()->addQuickRectItem(QRect(20, 20, 40, 30), PaintScene::quickRectRequest);
            QCOMPARE(window.paintScene()->paintItems().size(), 1);
        });
    }
    void survivesInItsRecord()
    {
        QFETCH(const std::function<void(Paster &)>, change);
        const auto window = pinned(picture());
        window->moveImageTo({250, 100});
        change(*window);
        keep(*window);

        // The toolbar takes some values into their range when it first reads them, so one window stands between.
        const auto restored = restoredFrom(recordOf(*window));
        const auto again = restoredFrom(recordOf(*restored));
        QCOMPARE(recordOf(*again), recordOf(*restored));
        QVERIFY(again->state() == window->state());
        QCOMPARE(again->geometry(), window->geometry());
        QCOMPARE(again->image().convertToFormat(QImage::Format_RGB32), picture());
        QCOMPARE(again->paintScene()->paintItems().size(), window->paintScene()->paintItems().size());
        QVERIFY(!again->isVisible());
    }

    // Until the new picture is on the disk.
    void remembersWhatItsRecordNamed()
    {
        const auto window = pinned(picture());
        QVERIFY(window->backupFileName().isEmpty());
        keep(*window);
        const QString former = window->backupFileName();
        QVERIFY(window->setSourceImage(picture({300, 200}), {}));
        QVERIFY(window->setSourceImage(picture({200, 200}), {}));
        QVERIFY(window->backupFileName().isEmpty());
        QCOMPARE(window->snapshot().former->picture.name, former);
        keep(*window);
        QVERIFY(window->backupFileName() != former);
        QVERIFY(!window->snapshot().former);
    }

    void readsOnBehindAMissingPicture()
    {
        const auto lost = pinned(picture());
        const auto kept = pinned(picture({50, 50}));
        keep(*kept);
        const QByteArray records = recordOf(*lost) + recordOf(*kept);

        QDataStream stream(records);
        QVERIFY(!readRecord(*emptyWindow(), stream));
        const auto restored = emptyWindow();
        QVERIFY(readRecord(*restored, stream));
        QCOMPARE(restored->image().size(), QSize(50, 50));
        QVERIFY(stream.atEnd());
    }

    void reachesTheSelectionFirst()
    {
        const auto first = pinned(picture());
        const auto second = pinned(picture());
        const auto third = pinned(picture());
        QCOMPARE(Paster::selectedWindows.reachedFrom(third.get()), {third.get()});
        second->setSelected(true);
        first->setSelected(true);
        second->touch(true);
        first->touch(true);
        QCOMPARE(Paster::selectedWindows.reachedFrom(third.get()), (QList<Paster *>{second.get(), first.get()}));
        QCOMPARE(Paster::selectedWindows.reachedFrom(second.get()), (QList<Paster *>{first.get(), second.get()}));
        first->unselectBulk();
        QVERIFY(Paster::selectedWindows.isEmpty());
    }

private:
    void keep(Paster &window) const
    {
        QVERIFY(QDir().mkpath(m_folder) && inTest([&] { return window.picture().writeTo(m_folder); }));
        window.setKeptIn(m_folder);
        const QFuture<void> reading = PictureReader::instance()->prepare({window.backupFilePath()});
        QTRY_VERIFY(reading.isFinished());
    }

    std::unique_ptr<Paster> emptyWindow() const
    {
        auto window = std::make_unique<Paster>(nullptr, CV::PasterOptions(), m_folder);
        window->setupView();
        return window;
    }

    std::unique_ptr<Paster> restoredFrom(const QByteArray &record) const
    {
        QDataStream stream(record);
        auto window = emptyWindow();
        return readRecord(*window, stream) && stream.atEnd() ? std::move(window) : nullptr;
    }

    std::unique_ptr<Paster> pinned(const QImage &image) const
    {
        auto window = emptyWindow();
        window->setSourceImage(image, {});
        return window;
    }

    std::unique_ptr<Paster> shown(const QPoint &topLeft) const
    {
        auto window = pinned(picture());
        window->moveImageTo(topLeft);
        window->show();
        [[maybe_unused]] const bool isExposed = QTest::qWaitForWindowExposed(window.get());
        return window;
    }

    QTemporaryDir m_dir;
    QString m_folder;
};

QTEST_MAIN(TestPaster)
#include "tst_paster.moc"
