#include "ui/filters/imagefilters.h"
#include "ui/gpu/effectsurfaces.h"

#include <QGuiApplication>
#include <QOpenGLContext>
#include <QOpenGLFramebufferObject>
#include <QOpenGLFunctions>
#include <QPainter>
#include <QTest>

class TestGpuEffects : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        BlurSurface surface;
        surface.initialise();
        if (!surface.isValid())
            QSKIP("No graphics support for the effects");
    }

    void rendererOnTheProcessorIsNotPreferred()
    {
        QOffscreenSurface surface;
        surface.create();
        QOpenGLContext context;
        QVERIFY(context.create() && context.makeCurrent(&surface));
        const QByteArray renderer(reinterpret_cast<const char *>(context.functions()->glGetString(GL_RENDERER)));
        if (!renderer.contains("llvmpipe"))
            QSKIP("This machine has a graphics card");
        QVERIFY(!probeOpenGLSupport(2));
    }

    void surfaceExistsFromTheFirstSizeOn()
    {
        BlurSurface surface;
        surface.resize(QSize(0, 0));
        QVERIFY(!surface.isValid());
        QVERIFY(surface.toImage().isNull());
        surface.initialise();
        QVERIFY(surface.isValid());
        surface.resize(QSize(30, 20));
        const QOpenGLFramebufferObject *framebuffer = surface.framebufferObject();
        surface.resize(QSize(30, 20));
        QCOMPARE(surface.framebufferObject(), framebuffer);
        QCOMPARE(surface.framebufferSize(), QSize(30, 20));
    }

    void paintingIsReadBackUpright()
    {
        ShadowSurface surface;
        surface.resize(QSize(40, 30));
        surface.clear();
        QPainter painter(surface.paintDevice());
        painter.fillRect(0, 0, 40, 10, Qt::red);
        painter.end();
        QImage image = surface.toImage();
        QCOMPARE(image.size(), QSize(40, 30));
        QCOMPARE(image.pixelColor(5, 2), QColor(Qt::red));
        QCOMPARE(image.pixelColor(5, 25).alpha(), 0);

        QOffscreenSurface other;
        other.create();
        QOpenGLContext context;
        QVERIFY(context.create() && context.makeCurrent(&other));
        surface.clear();
        QCOMPARE(QOpenGLContext::currentContext(), &context);
        image = surface.toImage();
        QCOMPARE(image.pixelColor(5, 2).alpha(), 0);
    }

    void blurSoftensEdgesAndKeepsPlainParts()
    {
        QImage source(200, 100, QImage::Format_ARGB32_Premultiplied);
        source.fill(Qt::blue);
        QPainter painter(&source);
        painter.fillRect(100, 0, 100, 100, Qt::red);
        painter.fillRect(0, 0, 200, 20, Qt::green);
        painter.end();
        source.setDevicePixelRatio(2);
        BlurSurface surface;
        surface.initialise();
        surface.setImage(source);
        surface.setRadius(6);
        surface.render();
        const QImage blurred = surface.toImage();
        QCOMPARE(blurred.size(), source.size());
        QCOMPARE(blurred.devicePixelRatio(), 2.0);
        QCOMPARE(blurred.pixelColor(2, 2), QColor(Qt::green)); // the top stays at the top
        QCOMPARE(blurred.pixelColor(2, 98), QColor(Qt::blue));
        QCOMPARE(blurred.pixelColor(198, 98), QColor(Qt::red));
        const QColor edge = blurred.pixelColor(100, 60);
        QVERIFY(std::abs(edge.red() - 136) < 12 && std::abs(edge.blue() - 119) < 12);
    }

    // Both ways of computing an effect must look alike, also where the picture is translucent.
    void translucentPicturesLookAsOnTheProcessor()
    {
        QImage source(64, 64, QImage::Format_ARGB32_Premultiplied);
        source.fill(QColor(200, 100, 50, 100));
        BlurSurface blur;
        blur.initialise();
        blur.setImage(source);
        blur.setRadius(5);
        blur.render();
        MosaicSurface mosaic;
        mosaic.initialise();
        mosaic.setImage(source, 3, 8);
        mosaic.render();
        const QColor expected = applyImageEffect(source, 1, true, 3, 8).pixelColor(3, 3);
        for (const QColor &color : {blur.toImage().pixelColor(20, 20), mosaic.toImage().pixelColor(3, 3)}) {
            QCOMPARE(color.alpha(), 100);
            QVERIFY(std::abs(color.red() - expected.red()) <= 2 && std::abs(color.green() - expected.green()) <= 2);
        }
    }

    void mosaicHasOnePixelForEachTile()
    {
        QImage source(100, 50, QImage::Format_RGB32);
        source.fill(Qt::white);
        QPainter painter(&source);
        painter.fillRect(0, 0, 100, 24, Qt::black);
        painter.end();
        MosaicSurface surface;
        surface.initialise();
        QCOMPARE(surface.setImage(source, 7, 0), 0.0);
        QCOMPARE(surface.framebufferSize(), QSize(1, 1));
        const double seed = surface.setImage(source, 7, 8);
        QVERIFY(seed > 0 && seed < 1);
        surface.render();
        const QImage mosaic = surface.toImage();
        QCOMPARE(mosaic.size(), QSize(13, 7));
        QCOMPARE(mosaic.pixelColor(6, 0), QColor(Qt::black));
        QCOMPARE(mosaic.pixelColor(6, 5), QColor(Qt::white));
        surface.setImage(source, 7, 8);
        surface.render();
        QCOMPARE(surface.toImage(), mosaic);
    }

    // Tiles are the same whether they are made of the whole image or of the part around them.
    void mosaicOfPart()
    {
        QImage source(100, 60, QImage::Format_RGB32);
        for (int y = 0; y < source.height(); ++y) {
            for (int x = 0; x < source.width(); ++x)
                source.setPixel(x, y, qRgb(x * 2, y * 4, x / 3 % 2 * 255));
        }
        const QRect cut(24, 16, 48, 32);
        const ImagePart part{cut.topLeft(), source.size()};
        const QRect inside(5, 4, 2, 1); // the tiles whose surroundings are in the part
        MosaicSurface surface;
        surface.initialise();
        surface.setImage(source, 7, 8);
        surface.render();
        const QImage tiles = surface.toImage().copy(inside);
        surface.setImage(source.copy(cut), 7, 8, part);
        surface.render();
        QCOMPARE(surface.toImage().copy(inside), tiles);
        QCOMPARE(mosaicImage(source.copy(cut), true, 7, 8, part).copy(inside),
                 mosaicImage(source, true, 7, 8).copy(inside));
    }

    void shadowLiesUnderThePainting_data()
    {
        QTest::addColumn<QColor>("color");
        QTest::addColumn<QColor>("halo");
        QTest::newRow("tinted") << QColor(0, 0, 0, 128) << QColor(Qt::black);
        QTest::newRow("own colours") << QColor() << QColor(Qt::red);
    }
    void shadowLiesUnderThePainting()
    {
        QFETCH(QColor, color);
        QFETCH(QColor, halo);
        ShadowSurface surface;
        surface.initialise();
        surface.resize(QSize(60, 60));
        surface.clear();
        surface.setRadius(4);
        surface.setColor(color);
        QPainter painter(surface.paintDevice());
        painter.fillRect(20, 20, 20, 20, Qt::red);
        painter.end();
        surface.render();
        const QImage image = surface.toImage();
        QCOMPARE(image.pixelColor(30, 30), QColor(Qt::red));
        QCOMPARE(image.pixelColor(2, 2).alpha(), 0);
        const QColor beside = image.pixelColor(18, 30);
        QVERIFY(beside.alpha() > 20 && beside.alpha() < 128);
        QVERIFY(std::abs(beside.red() - halo.red()) < 12 && beside.green() < 12);
    }
};

int main(int argc, char **argv)
{
    setDefaultSurfaceFormat();
    QGuiApplication application(argc, argv);
    TestGpuEffects test;
    return QTest::qExec(&test, argc, argv);
}
#include "tst_gpueffects.moc"
